import { shallowReactive } from 'vue'
import { toCents } from '@/services/money'
import type { CartBundle, CartLine } from './contract'

/** A line or package on a cart screen. */
type Choice<Item> = Item & {
  /** Ticked, to be ordered or deleted. */
  checked: boolean
}
export type CartRow = Choice<CartLine>
export type BundleRow = Choice<CartBundle>

export const toChoice = <Item extends object>(item: Item, checked: boolean): Choice<Item> =>
  shallowReactive({ ...item, checked })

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

/** The least and the greatest quantity of a line. */
export const limitsOf = ({ min_buy, max_buy, stock }: CartLine) => ({
  min: Math.max(min_buy, 1),
  max: max_buy > 0 ? Math.min(max_buy, stock) : stock,
})

/** The quantity shown. The cart may hold more than a customer can buy now. */
export const initNum = (line: CartLine) => Math.min(line.num, limitsOf(line).max)

/** Why a tap on "+" or "-" changes nothing. */
export function goodsLimit(type: 'plus' | 'minus', line: CartLine) {
  const { max_buy, stock } = line
  if (type === 'minus') return `最少购买${initNum(line)}件`
  return max_buy > 0 && max_buy < stock ? `该商品每人限购${max_buy}件` : '库存不足'
}
