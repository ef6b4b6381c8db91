import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { pinfanOrder } from './contract'

/** A place in a group rebate. */
export const pinfanCheckout: CheckoutKind<OrderTerms<typeof pinfanOrder>> = {
  seed: orderSeeds.pinfanOrderCreateData,
  endpoints: pinfanOrder,
  hasForm: true,
  invoice: 'offered',
  goods: { picture: 'goods_image' },
  activity: { name: '拼团返利', tag: '拼团', text: ({ pintuan_info }) => pintuan_info.pintuan_name },
}
