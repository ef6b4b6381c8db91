/**
 * Amounts are added and multiplied in whole cents, where no fraction goes astray:
 * `formatCents(toCents(price) * num + toCents(delivery_money))`.
 */

/** A price as the shop sends it, text or number; NaN when it isn't one. */
export function toCents(price: string | number | null | undefined): number {
  const amount = typeof price === 'string' && !price.trim() ? NaN : Number(price ?? NaN)
  // 1.005 is a little less inside the machine and would lose its last half cent.
  return Math.round(Number((amount * 100).toPrecision(15)))
}

/** With two decimals. */
export const formatCents = (cents: number): string => (cents / 100).toFixed(2)

export const formatMoney = (price: string | number | null | undefined): string => formatCents(toCents(price))
