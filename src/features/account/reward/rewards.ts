/*
 * Turns the gifts for registering into items for display. `rewardItems` takes the points, growth
 * and balance above 0 from `amounts` and puts the coupons after them, worded by
 * `couponDescription`. `usableReward` asks the same list whether there is anything to show, so the
 * two can't disagree.
 */
import type { RegisterReward, RewardCoupon } from './contract'

/**
 * Text that isn't a number counts as no gift, because NaN > 0 is false.
 */
const isGiven = (amount: number | string) => Number(amount) > 0

/** Gifts that are an amount, in display order. */
const amounts = [
  {
    field: 'point',
    heading: '积分奖励',
    unit: '积分',
    use: '用于下单时抵现或兑换商品等',
    route: '/otherpages/member/point_detail/point_detail',
  },
  {
    field: 'growth',
    heading: '成长值',
    unit: '成长值',
    use: '用于提升客户等级',
    route: '/otherpages/member/level/level',
  },
  {
    field: 'balance',
    heading: '红包奖励',
    unit: '元',
    use: '不可提现下单时可用',
    route: '/otherpages/member/balance_detail/balance_detail',
  },
] as const

/** The reward, unless it has no gifts. */
export const usableReward = (reward?: RegisterReward) =>
  reward && rewardItems(reward).length ? reward : undefined

export function couponDescription({ at_least, type, discount, money }: RewardCoupon) {
  // Without the decimals that aren't needed.
  const plain = (amount: string) => Number(amount) || 0
  // With `at_least` "100.00" and a discount of "9.5" the result is 满100打9.5折; with "0.00" and
  // `money` "10" it is 无门槛，减10.
  const condition = isGiven(at_least) ? `满${plain(at_least)}` : '无门槛，'
  return condition + (type === 'discount' ? `打${plain(discount)}折` : `减${plain(money)}`)
}

/** Gifts of one kind; `route` is where they can be seen. */
export interface RewardItem {
  heading?: string
  route: string
  gifts: { amount: string; use: string }[]
}

export function rewardItems(reward: RegisterReward): RewardItem[] {
  const given: RewardItem[] = amounts
    .filter(({ field }) => isGiven(reward[field]))
    .map(({ field, heading, unit, use, route }) => ({
      heading,
      route,
      gifts: [{ amount: `${reward[field]}${unit}`, use }],
    }))
  // Otherwise an empty list would add a coupon item without gifts, and `usableReward` would accept
  // an empty reward.
  if (!reward.coupon_list.length) return given
  const gifts = reward.coupon_list.map((coupon) => ({
    amount: coupon.coupon_name,
    use: couponDescription(coupon),
  }))
  return [...given, { heading: '优惠券奖励', route: '/otherpages/member/coupon/coupon', gifts }]
}
