import type { CouponType } from '@/features/goods/couponContract'

/** Whether a customer who has received some of these coupons can have another one, and what the button says. */
export function receiveState(
  { count, lead_count, max_fetch }: Pick<CouponType, 'count' | 'lead_count' | 'max_fetch'>,
  receivedNum: number,
) {
  if (count === lead_count) return { isCanReceive: false, button: '来迟了该优惠券已被领取完了' }
  const isCanReceive = max_fetch === 0 || receivedNum === 0 || max_fetch > receivedNum
  return { isCanReceive, button: isCanReceive ? '领取' : '该优惠券领取已达到上限' }
}
