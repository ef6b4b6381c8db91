/*
 * Words two short hints for the cart: how far the goods are in a full reduction, and what a coupon
 * saves or still needs. The amounts come from the functions that also make the bill. Both hints
 * are empty when there is nothing to tell.
 */
import { formatCents } from '../../src/services/money.ts'
import type { CouponType } from '../catalogue/offers/couponTypes.ts'
import type { ReductionRule } from '../catalogue/offers/fullReductions.ts'
import { billOf, lackingFor, reductionsFor, type Item } from '../orders/bill.ts'

/**
 * Gains that are 0 or absent drop out: `off` 10 with free shipping gives "减10元、包邮".
 */
function gainOf({ off, rate, points, coupons, freeShipping }: ReductionRule) {
  const gains = [
    off && `减${off}元`,
    rate && `打${rate}折`,
    points && `送${points}积分`,
    coupons && '送优惠券',
    freeShipping && '包邮',
  ]
  return gains.filter(Boolean).join('、')
}

/** Which step of a full reduction the goods have reached, and what they lack for the next one. */
export function reductionHint(items: Item[]): string {
  const reductions = reductionsFor(items)
  // A reduction that still has a step ahead goes first, since it can encourage buying more;
  // otherwise the first one is shown.
  const progress = reductions.find(({ next }) => next) ?? reductions[0]
  if (!progress) return ''
  const { reduction, total, reached, next } = progress
  const { name, byQuantity } = reduction
  const has = reached && `已${gainOf(reached)}`
  // Steps count pieces or yuan, not cents: from 300 with a total of 250.5, "49.50元" is lacking.
  const lacking = next && (byQuantity ? `${next.from - total}件` : `${(next.from - total).toFixed(2)}元`)
  const more = next && `再买${lacking}${gainOf(next)}`
  return `${name}：${[has, more].filter(Boolean).join('，')}`
}

/** What the customer's best coupon saves, or what the goods lack for the nearest one. */
export function couponHint(items: Item[], coupons: CouponType[]): string {
  // Each coupon is billed by itself, as if it were the only one used.
  const savings = coupons.map((coupon) => billOf(items, { coupon }).money.coupon_money)
  // The 0 covers an empty list, for which `Math.max` would return -Infinity.
  const best = Math.max(...savings, 0)
  if (best) return `有优惠券可用，结算时最多减${formatCents(best)}元`
  // A coupon without a known gap counts as infinitely far away, so it is never suggested.
  const [nearest] = coupons
    .map((coupon) => ({ coupon, lacking: lackingFor(coupon, items) ?? Infinity }))
    .sort((one, other) => one.lacking - other.lacking)
  return nearest && nearest.lacking < Infinity
    ? `再买${formatCents(nearest.lacking)}元可用“${nearest.coupon.name}”`
    : ''
}
