import { timeStampTurnTime } from '@/services/time'
import type { CouponType } from './contract'

/** The shop may have given away more coupons than `count`. A `count` below 0 means no limit. */
export const isGone = ({ count, lead_count }: Pick<CouponType, 'count' | 'lead_count'>) =>
  count >= 0 && lead_count >= count

/** For which order amounts a coupon can be used. */
export const conditionOf = ({ at_least }: Pick<CouponType, 'at_least'>) =>
  Number(at_least) > 0 ? `满${at_least}元可用` : '无门槛优惠券'

/** The most that a rate can save; empty without a limit. */
export const limitOf = ({ discount_limit }: Pick<CouponType, 'discount_limit'>) =>
  Number(discount_limit) ? `(最大优惠${discount_limit}元)` : ''

export const validityOf = ({
  validity_type,
  fixed_term,
  end_time,
}: Pick<CouponType, 'validity_type' | 'fixed_term' | 'end_time'>) =>
  `有效期：${validity_type ? `领取之日起${fixed_term}日内有效` : timeStampTurnTime(end_time)}`
