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

/** The button for an exchange, or the reason against it. Until the points have loaded, they are assumed to be enough. */
export function exchangeButton(item: PointItem, memberPoint = Infinity): ActionButton {
  const { stock, point, sale_control } = item
  if (stock === 0) return { text: '库存不足', disabled: true }
  if (point > memberPoint) return { text: '积分不足', disabled: true }
  // If only papers are missing, a tap asks the customer for them.
  const refusal = exchangeRefusal(item)
  return refusal ? { text: refusal, disabled: !sale_control?.popup_type } : { text: '兑换' }
}
