import type { CouponType } from '@/features/coupons/contract'
import { isGone } from '@/features/coupons/couponTexts'

/** Whether a customer who has received some of these coupons can have one more, and what the button says. */
export function receiveState(
  coupon: Pick<CouponType, 'count' | 'lead_count' | 'max_fetch'>,
  receivedNum: number,
) {
  const { max_fetch } = coupon
  if (isGone(coupon)) return { isCanReceive: false, button: '来迟了该优惠券已被领取完了' }
  const isCanReceive = max_fetch === 0 || receivedNum === 0 || max_fetch > receivedNum
  return { isCanReceive, button: isCanReceive ? '领取' : '该优惠券领取已达到上限' }
}
