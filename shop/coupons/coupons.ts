import { endOf, typesOf, type CouponType } from '../catalogue/offers/couponTypes.ts'
import { Refusal } from '../refusal.ts'

/** A customer's coupon. */
export interface Coupon {
  coupon_id: number
  member_id: number
  type: CouponType
  /** In seconds. */
  received: number
  end: number
  isUsed?: boolean
  /** The record of the reward that it came with. */
  related_id?: number
}

const day = 86_400

/** The coupons that customer 101 has from the start, with their age in days. */
const seeds: { id: number; age?: number; isUsed?: boolean }[] = [
  ...[3, 4, 12].map((id) => ({ id })),
  ...[8, 12].map((id) => ({ id, age: 40, isUsed: true })),
  ...[4, 13].map((id) => ({ id, age: 60 })),
]

type GivenField = 'received' | 'isUsed' | 'related_id'

export const stateOf = ({ isUsed, end }: Coupon) =>
  isUsed ? 'used' : end > Date.now() / 1000 ? 'unused' : 'expired'

export function createCoupons() {
  const coupons: Coupon[] = []
  const ofType = ({ coupon_type_id }: CouponType) =>
    coupons.filter(({ type }) => type.coupon_type_id === coupon_type_id)

  /** The coupons of a type that a member has received, except those that came with rewards. */
  const held = (type: CouponType, member_id?: number) =>
    ofType(type).filter((coupon) => coupon.member_id === member_id && coupon.related_id === undefined)

  /** How many coupons of a type are gone. */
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
    give(type, member_id)
  }

  /** Gives a member a coupon. Rewards use this directly, as they may exceed the limits. */
  function give(type: CouponType, member_id: number, rest: Pick<Partial<Coupon>, GivenField> = {}) {
    const { received = Math.floor(Date.now() / 1000) } = rest
    const end = type.term ? received + type.term * day : endOf(type, received)
    coupons.push({ coupon_id: coupons.length + 1, member_id, type, ...rest, received, end })
  }

  const of = (member_id?: number) => coupons.filter((coupon) => coupon.member_id === member_id)

  /** The coupons that a member could use now. */
  const usable = (member_id?: number) => of(member_id).filter((coupon) => stateOf(coupon) === 'unused')

  for (const { id, age = 0, isUsed } of seeds) {
    const received = Math.floor(Date.now() / 1000) - age * day
    for (const type of typesOf(String(id))) give(type, 101, { received, isUsed })
  }
  return {
    held,
    taken,
    isLeft,
    canReceive,
    receive,
    give,
    of,
    usable,
    usableTypes: (member_id?: number) => [...new Set(usable(member_id).map(({ type }) => type))],
  }
}
