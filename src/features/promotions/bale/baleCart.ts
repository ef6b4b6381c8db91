import type { GoodsSku } from '@/features/goods/contract'
import { toCents } from '@/services/money'

/** A size of a goods item, and how many of it go into the bale. */
export interface BaleLine {
  sku: GoodsSku
  num: number
}

export const numOf = (lines: readonly BaleLine[]) => lines.reduce((sum, { num }) => sum + num, 0)

/** The lines with a new number for a size. Sizes of the same goods item stay together, the rest in the order it was chosen. */
export function withNum(lines: readonly BaleLine[], sku: GoodsSku, num: number): BaleLine[] {
  const before = lines.findIndex((line) => line.sku.sku_id === sku.sku_id)
  const beside = lines.findLastIndex((line) => line.sku.goods_id === sku.goods_id)
  const place = before >= 0 ? before : beside >= 0 ? beside + 1 : lines.length
  const chosen = num > 0 ? [{ sku, num }] : []
  return [...lines.slice(0, place), ...chosen, ...lines.slice(before >= 0 ? place + 1 : place)]
}

/**
 * What the chosen goods cost, in cents. Each full group has the bale's price. The goods beyond, which were chosen last, have
 * their own prices: NaN when one of these is unknown.
 */
export function balePrice(bale: { price: string; num: number }, lines: readonly BaleLine[]) {
  const total = numOf(lines)
  const groups = bale.num > 0 ? Math.floor(total / bale.num) : 0
  let beyond = total - groups * bale.num
  let sum = groups ? toCents(bale.price, groups) : 0
  for (const { sku, num } of [...lines].reverse()) {
    const counted = Math.min(num, beyond)
    if (counted) sum += toCents(sku.price, counted)
    beyond -= counted
  }
  return sum
}
