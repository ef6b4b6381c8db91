import { changeQuantity, leastOf, mostOf, ordinaryRules } from '@/features/goods/quantity'
import { toCents } from '@/services/money'
import type { CartLine } from './contract'

/** Goods that the customer may not buy have no price for him, and would keep the others from being ordered. */
export const isPriced = ({ price }: CartLine) => toCents(price) > 0

/** Rows of the cart with the quantities that have changed. Of 0, nothing is left. */
export const withQuantities = <Row extends { cart_id: number; num: number }>(
  rows: readonly Row[],
  changed: (row: Row) => number | undefined,
): Row[] =>
  rows.flatMap((row) => {
    const num = changed(row)
    if (num === undefined) return row
    return num ? { ...row, num } : []
  })

const canBeBought = ({ goods_state, min_buy, stock, num }: CartLine) =>
  goods_state === 1 && min_buy <= stock && num <= stock

/** Parts the lines that can be bought from the others. The former are in order shop by shop. */
export function handleCartData(lines: readonly CartLine[]) {
  const valid = lines.filter(canBeBought)
  const sites = [...new Set(valid.map(({ site_id }) => site_id))]
  return {
    cartData: sites.flatMap((site) => valid.filter(({ site_id }) => site_id === site)),
    invalidGoods: lines.filter((line) => !canBeBought(line)),
  }
}

/** Why a line that can't be bought is left out. Of goods that are still sold, there are too few. */
export function invalidReason({ goods_state, stock, num, min_buy, unit }: CartLine) {
  if (goods_state !== 1) return '已失效'
  return stock > 0 ? `仅剩${stock}${unit}，不足${Math.max(num, min_buy)}${unit}` : '暂无库存'
}

/** How many of a line that can't be bought could be; 0 for none. */
export function possibleNum(line: CartLine) {
  const rules = ordinaryRules(line)
  const isSold = line.goods_state === 1 && mostOf(rules) >= leastOf(rules)
  return isSold ? changeQuantity('input', line.num, rules).quantity : 0
}
