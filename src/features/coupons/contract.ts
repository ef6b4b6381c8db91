import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** What a coupon is worth, and where and when. */
const noCouponTerms = {
  coupon_type_id: 0,
  coupon_name: '',
  /** "reward": `money` off; "discount": a rate, where 9.5 leaves 95 % to pay. "divideticket" is like "reward". */
  type: '',
  money: '',
  discount: '',
  /** The most that a rate can save; 0 for no limit. */
  discount_limit: '',
  /** The least order amount; 0 for none. */
  at_least: '',
  /** 1: for all goods, 2: only for some. */
  goods_type: 0,
  /** 0: valid until `end_time`. Otherwise valid for `fixed_term` days after the customer has received it. */
  validity_type: 0,
  end_time: 0,
  fixed_term: 0,
}

/** A kind of coupon that customers can receive. */
export type CouponType = typeof noCouponType
const noCouponType = {
  ...noCouponTerms,
  range_type: 0,
  /** How many there are, how many are gone, and how many a customer may have (0 for no limit). */
  count: 0,
  lead_count: 0,
  max_fetch: 0,
  /** 0 can be received, 1 received, 2 none left. */
  useState: 0,
  qrcode: '',
}

export const goodsCoupons = endpoint('/coupon/api/coupon/goodsCoupon', {
  fields: typed<{ goods_id: number }>(),
  /** `is_lingqu` 1: the customer has received it. */
  data: [{ ...noCouponType, is_lingqu: 0 }],
})
/** `is_exist`: 1 if the customer has this coupon now, 0 if not, -1 if the shop doesn't say. */
export const receiveCoupon = endpoint('/coupon/api/coupon/receive', {
  fields: typed<{ coupon_type_id: number | string; get_type: number }>(),
  data: { is_exist: -1 },
})
export const receiveAllCoupons = endpoint('/coupon/api/coupon/receiveAll')
export const couponTypePage = endpoint('/coupon/api/coupon/typepagelists', {
  strict: true,
  /** `can_receive` 1 leaves out coupons that have run out. */
  fields: typed<PageFields & { type?: string; sort?: number; can_receive?: number }>(),
  data: pageOf(noCouponType),
  extra: { config: { remarks: '' } },
})
export const couponTypeInfo = endpoint('/coupon/api/coupon/typeinfo', {
  needs: true,
  anyCode: true,
  fields: typed<{ coupon_type_id: number | string }>(),
  data: optional(noCouponType),
})

/** A coupon that the customer has. */
export type CouponRecord = typeof noCouponRecord
const noCouponRecord = {
  ...noCouponTerms,
  /** 1 not used, 2 used, 3 expired. */
  state: 0,
}
export const memberCoupons = endpoint('/coupon/api/coupon/memberpage', {
  /** `related_id`: the reward that they came with; 0 for all. `is_own` is always empty. */
  fields: typed<PageFields & { state: number; type: string; is_own: string; related_id: number | string }>(),
  data: pageOf(noCouponRecord),
})
/** The kinds with these ids, which are joined by ",". */
export const couponsById = endpoint('/coupon/api/coupon/couponbyid', {
  fields: typed<{ id: string }>(),
  data: [{ coupon_name: '', type: '', money: '', discount: '' }],
})
export const receivedCouponCount = endpoint('/coupon/api/coupon/receivedNum', {
  fields: typed<{ coupon_type_id: number | string }>(),
  data: 0,
})
