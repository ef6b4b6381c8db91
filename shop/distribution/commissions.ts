import { timeOf } from '../orders/events.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { keptOf } from '../orders/refund/refund.ts'
import { isRefunded, isSold, moneyOf, orderTime } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import type { Distributor } from './distributors.ts'
import { isReached, levelAfter, levelOf, type Achievements } from './levels.ts'

/** Who earns commission on an order: the distributor who brought its buyer to the shop, and up to two further up. */
export const earnersOf = ({ distribution }: ShopState, order: Order) =>
  distribution.earnersOf(order.buyer, orderTime(order))

/** The share of the price that a distributor earns on an order, in percent. */
export function rateFor(shop: ShopState, order: Order, distributor: Distributor) {
  const place = earnersOf(shop, order).indexOf(distributor)
  return levelOf(distributor, orderTime(order)).rates[place] ?? 0
}

/** In cents. Refunded units bring nothing. */
export const lineCommission = (line: OrderLine, rate: number) => Math.round((keptOf(line) * rate) / 100)

export function orderCommission(shop: ShopState, order: Order, distributor: Distributor) {
  const rate = rateFor(shop, order, distributor)
  return order.lines.reduce((sum, line) => sum + lineCommission(line, rate), 0)
}

/** The orders on which a distributor earns commission, including unpaid and refunded ones, the newest first. */
export const ordersOf = (shop: ShopState, distributor: Distributor): Order[] =>
  shop.orders.all
    .filter(
      (order) =>
        (order.status !== 'closed' || isRefunded(order)) && earnersOf(shop, order).includes(distributor),
    )
    .reverse()

export function achievementsOf(shop: ShopState, distributor: Distributor): Achievements {
  const { member } = distributor
  const isDone = (order: Order) => order.status === 'completed' && isSold(order)
  const bought = shop.orders.of(member.member_id).filter(isDone)
  const sold = ordersOf(shop, distributor).filter(
    (order) => isDone(order) && earnersOf(shop, order)[0] === distributor,
  )
  const children = shop.members.filter((other) => shop.distribution.superiorOf(other) === distributor)
  return {
    one_fenxiao_order_num: sold.length,
    one_fenxiao_order_money: sold.reduce((sum, order) => sum + orderCommission(shop, order, distributor), 0),
    one_fenxiao_total_order: moneyOf(sold),
    order_num: bought.length,
    order_money: moneyOf(bought),
    one_child_num: children.length,
    one_child_fenxiao_num: children.filter((child) => shop.distribution.of(child)).length,
  }
}

/** A completed order may bring its buyer, and the distributor above the buyer, to their next level. */
export function promoteFor(shop: ShopState, order: Order) {
  for (const distributor of [shop.distribution.of(order.buyer), earnersOf(shop, order)[0]]) {
    const next = distributor && levelAfter(levelOf(distributor))
    if (next && isReached(next, achievementsOf(shop, distributor))) {
      distributor.ranks.push({ level_id: next.level_id, since: timeOf(order, 'completed') })
    }
  }
}
