import { toCents } from '@/services/money'
import type { CartLine } from './contract'

/** Goods that the customer may no longer buy have no price for him, and would keep the others from being ordered. */
export const isPriced = ({ price }: CartLine) => toCents(price) > 0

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

/** The least and the greatest quantity of a line. */
export const limitsOf = ({ min_buy, max_buy, stock }: CartLine) => ({
  min: Math.max(min_buy, 1),
  max: max_buy > 0 ? Math.min(max_buy, stock) : stock,
})

/** The quantity shown. The cart may hold more than a customer can buy now. */
export const initNum = (line: CartLine) => Math.min(line.num, limitsOf(line).max)

/** Why there can't be more of a line, or fewer than `least`. */
export function goodsLimit(type: 'plus' | 'minus', line: CartLine, least = initNum(line)) {
  const { max_buy, stock, is_limit, limit_type } = line
  if (type === 'minus') return `最少购买${least}件`
  if (max_buy <= 0 || max_buy >= stock) return '库存不足'
  return `该商品${is_limit === 1 && limit_type === 1 ? '每次最多购买' : '每人限购'}${max_buy}件`
}

/** How many of a line that can't be bought could be; 0 for none. */
export function possibleNum(line: CartLine) {
  const { min, max } = limitsOf(line)
  return line.goods_state === 1 ? Math.max(max - (max % min), 0) : 0
}

/** The quantity that a typed number leads to, and why it is another one. */
export function typedQuantity(typed: number, line: CartLine) {
  const { min, max } = limitsOf(line)
  if (typed > max) return { num: max, message: goodsLimit('plus', line) }
  if (typed < min) return { num: min, message: goodsLimit('minus', line, min) }
  const rest = typed % min
  return { num: typed - rest, message: rest ? '必须为当前商品起售数量的倍数才能购买' : '' }
}
