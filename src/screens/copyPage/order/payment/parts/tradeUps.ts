import { toCents } from '@/services/money'
import type { PaymentGoods, TradeUpGoods } from '@/features/checkout/contract'

/** The quantity of a line is enough for its offer. */
const takesPart = ({ num, get_goods_free }: PaymentGoods) =>
  Boolean(get_goods_free && num >= get_goods_free.count)

/** What can be added to a line of this quantity. */
export const offeredWith = ({ num, get_goods_free }: PaymentGoods) =>
  get_goods_free?.getFreeGoods.filter(({ count }) => count <= num) ?? []

export const canTake = ({ sale_control }: TradeUpGoods, line: PaymentGoods) =>
  takesPart(line) && Boolean(sale_control.view_price && sale_control.is_member_by)

/** Ticks goods in trade-up or unticks it. Returns what the customer is told when he has chosen enough. */
export function toggle(goods: TradeUpGoods, line: PaymentGoods): string | undefined {
  if (!line.get_goods_free || !canTake(goods, line)) return undefined
  const { goods_range, getFreeGoods } = line.get_goods_free
  const ticked = getFreeGoods.filter(({ checked }) => checked)
  if (!goods.checked && goods_range > 1 && ticked.length >= goods_range) {
    return `最多可选${goods_range}个商品！`
  }
  if (goods_range === 1) for (const other of ticked) if (other !== goods) other.checked = false
  goods.checked = !goods.checked
  return undefined
}

const tickedWith = (line: PaymentGoods) =>
  takesPart(line) ? (line.get_goods_free?.getFreeGoods ?? []).filter(({ checked }) => checked) : []

/** Ticks what is ticked in the former lines, as far as it is still offered, and nothing else. */
export function keepTicked(lines: readonly PaymentGoods[], former: readonly PaymentGoods[]) {
  for (const line of lines) {
    const before = former.filter(({ sku_id }) => sku_id === line.sku_id).flatMap(tickedWith)
    for (const goods of line.get_goods_free?.getFreeGoods ?? []) goods.checked = false
    for (const goods of offeredWith(line)) {
      if (before.some(({ goods_id }) => goods_id === goods.goods_id)) toggle(goods, line)
    }
  }
}

/** What the ticked goods cost, in cents. The shop's calculation doesn't know them. */
export const tradeUpMoney = (lines: readonly PaymentGoods[]) =>
  lines.flatMap(tickedWith).reduce((sum, { goods_total }) => sum + (toCents(goods_total) || 0), 0)

/** The ticked goods by the goods they come with. Several specifications of it can be in the order. */
export function freeGoodsMap(lines: readonly PaymentGoods[]) {
  const map: Record<string, number[]> = {}
  for (const line of lines.filter(takesPart)) {
    const ids = tickedWith(line).map(({ goods_id }) => goods_id)
    map[line.goods_id] = [...(map[line.goods_id] ?? []), ...ids]
  }
  return map
}
