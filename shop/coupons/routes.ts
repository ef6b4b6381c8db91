/*
 * Answers requests about coupons: those a member has, those on offer in the coupon centre or for
 * certain goods, and receiving them. The types come from the catalogue and the coupons held from
 * the shop's state; recordOf describes a type, heldRecord a coupon. Routes about a member's own
 * coupons ask member() for the owner, while the lists of types use the visitor, who may be absent.
 */
import {
  couponTypeInfo,
  couponTypePage,
  couponsById,
  goodsCoupons,
  memberCoupons,
  receiveAllCoupons,
  receiveCoupon,
  receivedCouponCount,
} from '../../src/features/coupons/contract.ts'
import { couponCount } from '../../src/features/member/contract.ts'
import { goodsById } from '../catalogue/catalogue.ts'
import {
  couponTypes,
  covers,
  endOf,
  typesOf,
  valueOf,
  type CouponType,
} from '../catalogue/offers/couponTypes.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { stateOf, type Coupon } from './coupons.ts'

/** A type of coupon, and whether this visitor has one or can receive one. */
function recordOf(
  type: CouponType,
  { shop: { coupons }, visitor, origin }: Pick<Call, 'shop' | 'visitor' | 'origin'>,
) {
  const { coupon_type_id, only, count, each, term = 0 } = type
  // Coupons that came with rewards don't count as held. Without a visitor the id is undefined,
  // which matches no coupon.
  const isHeld = coupons.held(type, visitor?.member_id).length > 0
  const landing = `${origin}/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=${coupon_type_id}`
  // In useState, holding one comes first: 1 even when the type has run out, then 0 while some are
  // left and 2 when none are.
  return {
    coupon_type_id,
    ...valueOf(type),
    goods_type: only ? 2 : 1,
    range_type: only ? 2 : 1,
    validity_type: term ? 1 : 0,
    fixed_term: term,
    end_time: endOf(type, Math.floor(Date.now() / 1000)),
    count,
    lead_count: coupons.taken(type),
    max_fetch: each,
    useState: isHeld ? 1 : coupons.isLeft(type) ? 0 : 2,
    is_lingqu: isHeld ? 1 : 0,
    qrcode: `upload/qrcode/${encodeURIComponent(landing)}.png`,
  }
}

const typeOf = (id?: string) => typesOf(id)[0]

const states = { unused: 1, used: 2, expired: 3 }

/**
 * The end was fixed when the coupon was given, so even a type with a term is shown here with
 * validity_type 0 and a plain end time.
 */
const heldRecord = (coupon: Coupon) => ({
  coupon_type_id: coupon.type.coupon_type_id,
  ...valueOf(coupon.type),
  goods_type: coupon.type.only ? 2 : 1,
  state: states[stateOf(coupon)],
  validity_type: 0,
  end_time: coupon.end,
})

/** Whether a type of coupon belongs on a tab of the coupon centre. */
const isOfKind = ({ value, atLeast }: CouponType, kind = '') =>
  !kind || (kind === 'no_threshold' ? !atLeast : atLeast > 0 && (kind === 'reward') === 'money' in value)

export const couponRoutes = [
  on(couponCount, ({ member, shop }) => ok(shop.coupons.usable(member().member_id).length)),
  on(memberCoupons, ({ fields, member, shop }) => {
    // A missing related_id becomes NaN, which like 0 switches this filter off. A missing state
    // also becomes NaN but equals no state, so the list is then empty.
    const related = Number(fields.related_id)
    const found = shop.coupons
      .of(member().member_id)
      .filter(
        (coupon) =>
          states[stateOf(coupon)] === Number(fields.state) &&
          isOfKind(coupon.type, fields.type) &&
          (!related || coupon.related_id === related),
      )
      .sort((one, other) => other.received - one.received)
    return ok(pageOf(found.map(heldRecord), fields))
  }),
  on(couponsById, ({ fields }) => ok(typesOf(fields.id).map(valueOf))),

  on(couponTypePage, (call) => {
    const { fields } = call
    // Paging comes before recordOf, so only the types on the requested page are turned into
    // records.
    const { list, ...counts } = pageOf(
      couponTypes.filter(
        (type) =>
          isOfKind(type, fields.type) && (fields.can_receive !== '1' || call.shop.coupons.isLeft(type)),
      ),
      fields,
    )
    const config = { remarks: '每单限用一张，优惠券不可兑换现金' }
    return ok({ ...counts, list: list.map((type) => recordOf(type, call)) }, { config })
  }),

  on(couponTypeInfo, (call) => {
    const type = typeOf(call.fields.coupon_type_id)
    if (!type) throw new Refusal('优惠券不存在')
    return ok(recordOf(type, call))
  }),

  on(goodsCoupons, (call) => {
    const goods = goodsById(call.fields.goods_id)
    const { coupons } = call.shop
    // A type that has run out stays visible to a visitor who holds one. Unknown goods give an
    // empty list, not a refusal.
    const offered = couponTypes.filter(
      (type) =>
        goods &&
        covers(type, goods) &&
        (coupons.isLeft(type) || coupons.held(type, call.visitor?.member_id).length),
    )
    return ok(offered.map((type) => recordOf(type, call)))
  }),

  on(receivedCouponCount, ({ fields, member, shop }) => {
    const type = typeOf(fields.coupon_type_id)
    return ok(type ? shop.coupons.held(type, member().member_id).length : 0)
  }),

  on(receiveCoupon, ({ fields, member, shop }) => {
    const { member_id } = member()
    const type = typeOf(fields.coupon_type_id)
    if (!type) throw new Refusal('优惠券不存在')
    // Throws a Refusal if the type has run out or the member has reached its limit, so the success
    // below is answered only once the coupon is given.
    shop.coupons.receive(type, member_id)
    return ok({ is_exist: 1 }, { message: '领取成功' })
  }),

  on(receiveAllCoupons, ({ member, shop: { coupons } }) => {
    const { member_id } = member()
    // Types already held are left out even if their limit allows more: with `each` at 3 and one
    // coupon held, the type is skipped. As canReceive is tested for all types before the first one
    // is given, `receive` doesn't stop halfway with a refusal.
    const receivable = couponTypes.filter(
      (type) => !coupons.held(type, member_id).length && coupons.canReceive(type, member_id),
    )
    if (!receivable.length) throw new Refusal('没有可领取的优惠券')
    for (const type of receivable) coupons.receive(type, member_id)
    return ok(undefined, { message: `成功领取${receivable.length}张优惠券` })
  }),
]
