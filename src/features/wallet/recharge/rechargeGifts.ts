import type { RechargeGifts, RechargePackage } from './contract'

const couponCount = ({ coupon_id }: RechargeGifts) => coupon_id.split(',').filter(Boolean).length

/** What a package gives. Its coupons are counted, or `named` one by one. */
export function packageGifts(offer: RechargePackage, named = false) {
  const { face_value, point, growth, coupon_name } = offer
  const coupons = named ? `，优惠券：${coupon_name}` : `，优惠券X${couponCount(offer)}`
  return `充值 ${face_value} 元赠送：${point} 积分，${growth} 成长值${couponCount(offer) ? coupons : ''}`
}

/** What a recharge has given; empty for nothing. */
export function givenGifts(order: RechargeGifts) {
  const { point, growth } = order
  const coupons = couponCount(order)
  return [
    point > 0 || growth > 0 ? '赠送:' : '',
    point > 0 ? `${point}积分` : '',
    point > 0 && growth > 0 ? '、' : '',
    growth > 0 ? `${growth}成长值` : '',
    point > 0 && coupons ? '、' : '',
    coupons ? `优惠券x${coupons}` : '',
  ].join('')
}
