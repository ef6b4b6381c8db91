/*
 * Defines the recharges on offer and books those that were paid for. Packages and free amounts
 * share the shape that `offer` builds, so `credit` treats them alike. `credit` has to wait for the
 * payment, as it records the order and grants the money and gifts at once.
 */
import type { RechargeOrder, RechargePackage } from '../../src/features/wallet/recharge/contract.ts'
import type { Member } from '../account/members.ts'
import { grant } from '../account/reward/grant.ts'
import { typesOf } from '../catalogue/offers/couponTypes.ts'
import type { ShopState } from '../state.ts'

const offer = (face_value: string, buy_price: string, point: number, growth: number, coupon_id = '') => ({
  face_value,
  buy_price,
  point,
  growth,
  coupon_id,
  coupon_name: typesOf(coupon_id)
    .map(({ name }) => name)
    .join(','),
})

/** The recharges that customers can buy. */
export const packages: readonly RechargePackage[] = [
  offer('500.00', '500.00', 50, 0),
  offer('1000.00', '980.00', 100, 50),
  offer('3000.00', '2900.00', 300, 150, '1,2'),
  offer('10000.00', '9500.00', 1000, 500, '1,2,13'),
].map((each, index) => ({ ...each, recharge_id: index + 1 }))

/** Any amount in whole yuan, without gifts. */
export const amountOf = (face_value = ''): RechargePackage | undefined =>
  /^[1-9]\d{0,6}$/.test(face_value)
    ? { ...offer(`${face_value}.00`, `${face_value}.00`, 0, 0), recharge_id: 0 }
    : undefined

/** A paid recharge. */
export type Recharge = RechargeOrder & { member_id: number }

/** Credits a recharge that has been paid for, with its gifts. */
export function credit(shop: ShopState, member: Member, bought: RechargePackage, create_time?: number) {
  const { point, growth, coupon_id, buy_price, face_value } = bought
  const time = create_time ?? Math.floor(Date.now() / 1000)
  // Must be read before the new recharge is added. With two recharges held, the next id is 3 and
  // its order number ends in 0003.
  const id = shop.recharges.length + 1
  // Added at the front, so the list runs from the latest addition to the oldest.
  shop.recharges.unshift({
    member_id: member.member_id,
    order_no: `CZ${time}${String(id).padStart(4, '0')}`,
    create_time: time,
    buy_price,
    point,
    growth,
    coupon_id,
  })
  // The customer receives the face value, not the price: the package for 980.00 grants 1000.00,
  // 100 points and 50 growth.
  const reward = { balance_money: face_value, point, growth, coupons: coupon_id }
  grant(shop, member, reward, { from_type: 'memberrecharge', type_tag: id, create_time })
}
