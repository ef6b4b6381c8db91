/*
 * Describes the order of a package to the shared checkout: the stored seed it starts from, the
 * endpoints it calls, and the line that names the package with what it saves.
 */
import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { formatCents, toCents } from '@/services/money'
import { bundlingOrder } from './contract'

/** An order of a package. */
export const bundlingCheckout: CheckoutKind<OrderTerms<typeof bundlingOrder>> = {
  seed: orderSeeds.comboOrderCreateData,
  endpoints: bundlingOrder,
  invoice: 'all',
  goods: { isMedicine: true },
  activity: {
    name: '组合套餐',
    text: ({ bunding_info }) => bunding_info.bl_name,
    // The subtraction is done in cents to avoid floating-point remainders: 136.00 against 120.00
    // leaves 1600 cents to format.
    price: ({ bunding_info: { goods_money, bl_price } }) =>
      `- ￥${formatCents(toCents(goods_money) - toCents(bl_price))}`,
  },
  delivery: { withoutMobile: true },
}
