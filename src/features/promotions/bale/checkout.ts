/*
 * Sets up the checkout for a bale: the seed and endpoints of the order, its texts, and the sums
 * and delivery fields to show.
 */
import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { promotionSums } from '@/features/checkout/sums'
import { baleOrder } from './contract'

/** An order of several goods for one price. */
export const baleCheckout: CheckoutKind<OrderTerms<typeof baleOrder>> = {
  seed: orderSeeds.baleOrderCreateData,
  endpoints: baleOrder,
  missing: '未获取到创建订单所需数据!！',
  invoice: 'offered',
  activity: {
    name: '打包一口价',
    tag: '一口价',
    // A price of 99.00 for 3 goods reads "99.00元任选3件".
    text: ({ bale_info }) => `${bale_info.price}元任选${bale_info.num}件`,
  },
  // The balance comes last, as a further deduction after the sums that promotions share.
  sums: (proposal, choices) => [
    ...promotionSums(proposal, choices),
    { name: '使用余额', sign: '-', money: proposal.balance_money },
  ],
  delivery: {
    needsHours: true,
    toOrdinary: true,
    mobileNote: '购买虚拟类商品需填写您的手机号，以方便商家与您联系',
  },
  ordered: { removesSeed: true },
}
