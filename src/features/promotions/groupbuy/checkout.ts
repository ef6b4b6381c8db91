/*
 * Describes a group-buy order to the shared checkout: the stored seed it starts from, the
 * endpoints it calls, and the line that states the least quantity and the price it brings.
 */
import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { groupbuyOrder } from './contract'

/** An order of a large quantity at the group-buy price. */
export const groupbuyCheckout: CheckoutKind<OrderTerms<typeof groupbuyOrder>> = {
  seed: orderSeeds.groupbuyOrderCreateData,
  endpoints: groupbuyOrder,
  hasForm: true,
  invoice: 'offered',
  goods: { picture: 'goods_image' },
  activity: {
    name: '团购',
    // With a `buy_num` of 5 this reads 团购5件起,享团购价.
    text: ({ groupbuy_info }) => `团购${groupbuy_info.buy_num}件起,享团购价`,
    price: ({ groupbuy_info }) => `${groupbuy_info.groupbuy_price}元`,
  },
}
