import { toCents } from '@/services/money'
import type { PaymentGoods, TradeUpGoods } from './contract'

/** Goods that the customer has ticked among those that come with the line of `sku_id`. */
export interface TickedGoods {
  sku_id: number
  goods_id: number
  goods_name: string
}

type Ticked = readonly TickedGoods[]
type Lines = readonly PaymentGoods[]

/** What can be added to a line of this quantity. */
export const offeredWith = ({ num, get_goods_free }: PaymentGoods) =>
  get_goods_free?.getFreeGoods.filter(({ count }) => count <= num) ?? []

/** The quantity of a line is enough for its offer. */
const takesPart = ({ num, get_goods_free }: PaymentGoods) =>
  Boolean(get_goods_free && num >= get_goods_free.count)

export const canTake = ({ sale_control }: TradeUpGoods, line: PaymentGoods) =>
  takesPart(line) && Boolean(sale_control.view_price && sale_control.is_member_by)

const tickOf = (goods: TradeUpGoods, line: PaymentGoods, ticked: Ticked) =>
  ticked.find(({ sku_id, goods_id }) => sku_id === line.sku_id && goods_id === goods.goods_id)

/** The ticked goods that the line offers. */
export const tickedWith = (line: PaymentGoods, ticked: Ticked) =>
  offeredWith(line)
    .filter((goods) => canTake(goods, line) && tickOf(goods, line, ticked))
    .slice(0, line.get_goods_free?.goods_range || Infinity)

/** Ticks goods or unticks them. Absent when no more goods may be ticked. */
export function toggled(goods: TradeUpGoods, line: PaymentGoods, ticked: Ticked): Ticked | undefined {
  const known = tickOf(goods, line, ticked)
  if (known) return ticked.filter((other) => other !== known)
  const range = line.get_goods_free?.goods_range ?? 0
  if (range > 1 && tickedWith(line, ticked).length >= range) return undefined
  const others = range === 1 ? ticked.filter(({ sku_id }) => sku_id !== line.sku_id) : ticked
  const { goods_id, goods: named } = goods
  return [...others, { sku_id: line.sku_id, goods_id, goods_name: named.goods_name }]
}

/** Those of the ticked goods that are still offered. */
export function stillOffered(lines: Lines, ticked: Ticked) {
  const ticks = lines.flatMap((line) => tickedWith(line, ticked).map((goods) => tickOf(goods, line, ticked)))
  return ticked.filter((each) => ticks.includes(each))
}

/** The pieces of the ticked goods, and what they cost in cents. The shop's calculation doesn't include them. */
export function tradeUpTotal(lines: Lines, ticked: Ticked) {
  const goods = lines.flatMap((line) => tickedWith(line, ticked))
  return {
    num: goods.reduce((sum, { num }) => sum + num, 0),
    cents: goods.reduce((sum, { goods_total }) => sum + (toCents(goods_total) || 0), 0),
  }
}

/** The ticked goods by the `goods_id` that they come with. Several lines can have the same one, in different specifications. */
export function freeGoodsMap(lines: Lines, ticked: Ticked) {
  const map: Record<string, number[]> = {}
  for (const line of lines.filter(takesPart)) {
    const ids = tickedWith(line, ticked).map(({ goods_id }) => goods_id)
    map[line.goods_id] = [...(map[line.goods_id] ?? []), ...ids]
  }
  return map
}
