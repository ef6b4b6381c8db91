/*
 * Lists goods for staff together with the units and money that the caller's sales brought in. The
 * route first sums the sales per goods item, then searches the goods, drops those outside the
 * limits for sales and stock, and builds full records for the requested page only. Customers are
 * refused before any of this work.
 */
import { varietyPage, type VarietyFilter } from '../../src/features/goods/contract.ts'
import { toCents } from '../../src/services/money.ts'
import { mainSku, type Goods } from '../catalogue/catalogue.ts'
import { find } from '../goods/find.ts'
import { recordOf } from '../goods/records.ts'
import { viewerOf } from '../goods/viewer.ts'
import { keptOf, unitsLeft } from '../orders/refund/refund.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { daysBetween, salesOf } from './sales.ts'

/** How much of each goods item the member of staff and the team have sold, by its id: units and cents. */
function salesFor({ shop, fields, member }: Call<VarietyFilter>) {
  const sales = new Map<number, { count: number; money: number }>()
  const orders = salesOf(shop, member(), daysBetween(fields.start_time, fields.end_time)).filter(
    ({ buyer }) => !fields.member_id || buyer.member_id === Number(fields.member_id),
  )
  for (const line of orders.flatMap(({ lines }) => lines)) {
    const { goods_id } = line.sku.goods
    // The stored object is replaced and never changed in place, as it may be the shared `noSales`.
    const { count, money } = sales.get(goods_id) ?? noSales
    sales.set(goods_id, { count: count + unitsLeft(line), money: money + keptOf(line) })
  }
  return ({ goods_id }: Goods) => sales.get(goods_id) ?? noSales
}
const noSales = { count: 0, money: 0 }

/** A limit that isn't given is NaN and leaves the range open. */
const isWithin = (amount: number, least: number, most: number) => !(amount < least) && !(amount > most)

/**
 * Sales are summed in cents, so the money limits go through `toCents` before they are compared.
 */
function isWanted({ count, money }: typeof noSales, fields: Call<VarietyFilter>['fields']) {
  const { min_count, max_count, min_money, max_money } = fields
  return (
    isWithin(count, parseInt(min_count ?? ''), parseInt(max_count ?? '')) &&
    isWithin(money, toCents(min_money), toCents(max_money))
  )
}

/** Goods with their sales, for the shop's staff. */
export const varietyRoute = on(varietyPage, (call) => {
  if (call.member().role === 'customer') throw new Refusal('您没有查看权限')
  // `find` knows the name and label under other keys, and the stock filter is applied below. The
  // remaining fields serve the search, the sales limits and the paging.
  const { goods_name, label_id, is_ifstock, ...fields } = call.fields
  const viewer = viewerOf(call)
  const soldOf = salesFor(call)
  // With `is_ifstock` as '1', only goods with stock above 0 stay. Another value that isn't empty,
  // such as '0', keeps only goods without stock.
  const found = find({ ...fields, keyword: goods_name, labelsId: label_id }, viewer).filter(
    ({ goods, stock }) =>
      isWanted(soldOf(goods), fields) && (!is_ifstock || (is_ifstock === '1') === stock > 0),
  )
  const list = pageOf(found, fields).list.map(({ goods }) => {
    const { attr, ...record } = recordOf(mainSku(goods), viewer)
    const { count, money } = soldOf(goods)
    return {
      ...record,
      extension_data: JSON.stringify(attr),
      total_order_count: count,
      total_order_money: money / 100,
    }
  })
  // Counts the goods on all pages.
  return ok(list, { total: found.length })
})
