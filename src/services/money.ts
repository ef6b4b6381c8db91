import { toNumber } from '../platform/json.ts'

/**
 * Calculate with amounts in cents, to avoid rounding errors: `formatCents(toCents(price, num) +
 * toCents(delivery_money))`.
 */

/** What `num` units cost, rounded only at the end: a unit price may have more than two decimals. NaN if it isn't a number. */
export function toCents(price: string | number | null | undefined, num = 1): number {
  const amount = typeof price === 'string' && !price.trim() ? NaN : toNumber(price ?? NaN)
  // 1.005 * 100 is 100.49999999999999, which would round down.
  return Math.round(Number((amount * 100 * num).toPrecision(15)))
}

/** With two decimals. */
export const formatCents = (cents: number): string => (cents / 100).toFixed(2)

export const formatMoney = (price: string | number | null | undefined): string => formatCents(toCents(price))

/** The part of a sum that can be paid out: whole cents only. */
export const wholeCents = (price: string | number): string =>
  formatCents(Math.floor((toCents(price, 100) || 0) / 100))
