import type { ActionButton } from '@/features/goods/detail/screenRules'
import { toCents } from '@/services/money'
import { timeStampTurnTime } from '@/services/time'
import type { PointItem } from './contract'
import { exchangeRefusal } from './skuMode'

const conditions: Partial<Record<string, (item: PointItem) => string[]>> = {
  random: () => ['无门槛优惠券'],
  reward: ({ at_least, money }) => [`满${at_least}减${money}`],
  discount: ({ at_least, discount, discount_limit }) => [
    `满${at_least}元${discount}折`,
    ...(toCents(discount_limit) > 0 ? [`最多优惠${discount_limit}元`] : []),
  ],
}

/** What is in a coupon or red packet. */
export function contentLines(item: PointItem) {
  const { balance, coupon_type, validity_type, fixed_term, end_time } = item
  const validity =
    validity_type === 1 ? `领取之日起${fixed_term}天内有效` : `${timeStampTurnTime(end_time)}到期`
  return [
    ...(toCents(balance) > 0 ? [`内含${balance}元`] : []),
    ...(conditions[coupon_type]?.(item) ?? []),
    ...(coupon_type ? [validity] : []),
  ]
}

/** Why the customer can't have it for his points, or that he can, also while nobody knows how many he has. */
export function exchangeButton(item: PointItem, memberPoint = Infinity): ActionButton {
  const { stock, point, sale_control } = item
  if (stock === 0) return { text: '库存不足', disabled: true }
  if (point > memberPoint) return { text: '积分不足', disabled: true }
  // Who lacks papers is asked for them by a tap.
  const refusal = exchangeRefusal(item)
  return refusal ? { text: refusal, disabled: !sale_control?.popup_type } : { text: '兑换' }
}
