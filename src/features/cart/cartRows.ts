import { cartRules, changeQuantity, leastOf, mostOf } from '@/features/goods/quantity'
import type { CartLine } from './contract'

export const isPriced = ({ price }: CartLine) => Number(price) > 0

/** Goods that the customer may not buy would keep the others from being ordered. Most of them come without a price. */
export const mayBuy = (line: CartLine) => isPriced(line) && line.is_sale_control?.is_member_by !== false

const canBeBought = ({ goods_state, min_buy, stock, num }: CartLine) =>
  goods_state === 1 && min_buy <= stock && num <= stock

/** Separates the lines that can be bought, grouped by `site_id`, from the others. */
export function handleCartData(lines: readonly CartLine[]) {
  const valid = lines.filter(canBeBought)
  const sites = [...new Set(valid.map(({ site_id }) => site_id))]
  return {
    cartData: sites.flatMap((site) => valid.filter(({ site_id }) => site_id === site)),
    invalidGoods: lines.filter((line) => !canBeBought(line)),
  }
}

/** The goods are still sold, and the shop says how many there are. Some shops send a word in `stock_name` instead. */
const isCounted = ({ goods_state, stock_name }: CartLine) => goods_state === 1 && !stock_name

/** Why a line that can't be bought is left out. */
export function invalidReason(line: CartLine) {
  const { stock, num, min_buy, unit } = line
  if (!isCounted(line)) return '已失效'
  return stock > 0 ? `仅剩${stock}${unit}，不足${Math.max(num, min_buy)}${unit}` : '暂无库存'
}

/** The quantity to offer instead for a line that can't be bought; 0 if there is none. */
export function possibleNum(line: CartLine) {
  const rules = cartRules(line)
  const isSold = isCounted(line) && mostOf(rules) >= leastOf(rules)
  return isSold ? changeQuantity('input', line.num, rules).quantity : 0
}
