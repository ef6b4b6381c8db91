import { fullReduction } from '../../src/features/goods/detailContract.ts'
import { goodsById } from '../catalogue/catalogue.ts'
import {
  fullReductionOf,
  type FullReduction,
  type ReductionRule,
} from '../catalogue/offers/fullReductions.ts'
import { ok, on } from '../protocol.ts'

/** A rule has only the fields that it brings something by. */
export const ruleOf = ({ from, off, rate, points, coupons, freeShipping }: ReductionRule) => ({
  limit: String(from),
  ...(off && { discount_money: off.toFixed(2) }),
  ...(rate && { discount_ratio: String(rate) }),
  ...(points && { point: String(points) }),
  ...(coupons && {
    coupon: coupons.map((_, index) => index + 1).join(','),
    coupon_data: coupons.map((coupon) => ({
      type: coupon.rate ? 'discount' : 'reward',
      money: (coupon.off ?? 0).toFixed(2),
      discount: (coupon.rate ?? 0).toFixed(2),
    })),
    coupon_num: coupons.map(({ num }) => num),
  }),
  ...(freeShipping && { free_shipping: 1 }),
})

/** What goods and checkouts both tell of a full reduction. */
export const nameAndKind = ({ name, byQuantity }: FullReduction) => ({
  type: byQuantity ? 1 : 0,
  manjian_name: name,
})

export const fullReductionRoute = on(fullReduction, ({ fields }) => {
  const goods = goodsById(fields.goods_id)
  const reduction = goods && fullReductionOf(goods)
  return ok(reduction ? { ...nameAndKind(reduction), rule_json: reduction.rules.map(ruleOf) } : null)
})
