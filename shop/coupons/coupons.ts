import { Refusal } from '../refusal.ts'
import { couponTypes, endOf, type CouponType } from './couponTypes.ts'

/** A customer's coupon. */
export interface Coupon {
  coupon_id: number
  member_id: number
  type: CouponType
  /** In seconds. */
  received: number
  end: number
  isUsed?: boolean
}

/** What the first customer has from the start. */
const seeds = [3, 4, 12]

export function createCoupons() {
  const coupons: Coupon[] = []
  const ofType = ({ coupon_type_id }: CouponType) =>
    coupons.filter(({ type }) => type.coupon_type_id === coupon_type_id)

  /** A member's coupons of a kind. */
  const held = (type: CouponType, member_id?: number) =>
    ofType(type).filter((coupon) => coupon.member_id === member_id)

  /** How many of a kind are gone. */
  const taken = (type: CouponType) => type.gone + ofType(type).length

  const isLeft = (type: CouponType) => taken(type) < type.count
  const canReceive = (type: CouponType, member_id: number) =>
    isLeft(type) && (!type.each || held(type, member_id).length < type.each)

  function receive(type: CouponType, member_id: number) {
    if (!canReceive(type, member_id)) {
      const is_exist = held(type, member_id).length ? 1 : 0
      const reason = isLeft(type) ? '该优惠券领取已达到上限' : '来迟了，该优惠券已被领取完了'
      throw new Refusal(reason, -1, { is_exist })
    }
    const received = Math.floor(Date.now() / 1000)
    const end = type.term ? received + type.term * 86_400 : endOf(type, received)
    coupons.push({ coupon_id: coupons.length + 1, member_id, type, received, end })
  }

  /** What a member could use now. */
  function usable(member_id?: number) {
    const now = Date.now() / 1000
    return coupons.filter((coupon) => coupon.member_id === member_id && !coupon.isUsed && coupon.end > now)
  }

  for (const id of seeds) {
    const type = couponTypes.find(({ coupon_type_id }) => coupon_type_id === id)
    if (type) receive(type, 101)
  }
  return {
    held,
    taken,
    isLeft,
    canReceive,
    receive,
    usable,
    usableTypes: (member_id?: number) => [...new Set(usable(member_id).map(({ type }) => type))],
  }
}

export type Coupons = ReturnType<typeof createCoupons>
