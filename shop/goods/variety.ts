/*
 * Answers the staff's query for goods with their sales figures. Customers are refused before
 * anything is looked up; then find applies the general filters, a second pass narrows by stock and
 * sales, and only the requested page is turned into full records. Money stays in cents until the
 * reply divides it by 100.
 */
import { varietyPage, type VarietyFilter } from '../../src/features/goods/contract.ts'
import { toCents } from '../../src/services/money.ts'
import { mainSku, type Goods } from '../catalogue/catalogue.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { find } from './find.ts'
import { recordOf } from './records.ts'
import { soldOf } from './stock.ts'
import { viewerOf } from './viewer.ts'

/** How much of a goods item customers have ordered. */
function salesOf(goods: Goods) {
  const count = soldOf(goods)
  // The main size's price stands for all sizes: 12 units at 1550 cents make 18600.
  return { count, money: count * mainSku(goods).price }
}

/** An end that isn't given is NaN and open. */
const isWithin = (amount: number, least: number, most: number) => !(amount < least) && !(amount > most)

function hasSales(goods: Goods, fields: Call<VarietyFilter>['fields']) {
  const { min_count, max_count, min_money, max_money } = fields
  const { count, money } = salesOf(goods)
  // With a min_count of 10 and no max_count, 12 passes and 9 fails, as comparisons with NaN are
  // false.
  return (
    isWithin(count, parseInt(min_count ?? ''), parseInt(max_count ?? '')) &&
    isWithin(money, toCents(min_money), toCents(max_money))
  )
}

/** Goods with their sales, for the shop's staff. */
export const varietyRoute = on(varietyPage, (call) => {
  if (call.member().role === 'customer') throw new Refusal('您没有查看权限')
  // Taken out of the fields because '0' here asks for goods that are out of stock, whereas search
  // ignores a '0'.
  const { goods_name, label_id, is_ifstock, ...fields } = call.fields
  const viewer = viewerOf(call)
  const found = find({ ...fields, keyword: goods_name, labelsId: label_id }, viewer).filter(
    ({ goods, stock }) => hasSales(goods, fields) && (!is_ifstock || (is_ifstock === '1') === stock > 0),
  )
  const list = pageOf(found, fields).list.map(({ goods }) => {
    const record = recordOf(mainSku(goods), viewer)
    const { count, money } = salesOf(goods)
    return {
      ...record,
      extension_data: record.attr,
      total_order_count: count,
      total_order_money: money / 100,
    }
  })
  // The total counts all matches, not just those on this page.
  return ok(list, { total: found.length })
})
