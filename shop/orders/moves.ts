import { grant } from '../account/reward/grant.ts'
import type { ShopState } from '../state.ts'
import { sum } from './bill.ts'
import { advance, closeOrder } from './life.ts'
import { isWaiting, type Order, type OrderStatus } from './order.ts'
import { keptOf, unitsLeft } from './refund/refund.ts'

/** What follows each state when all goes well. */
const next: Partial<Record<OrderStatus, OrderStatus>> = {
  unpaid: 'paid',
  paid: 'shipped',
  shipped: 'completed',
}

/** What the customer earns with an order: a point and as much growth for each yuan. Refunded goods earn nothing. */
export function rewardsFor({ order_id, money, lines }: Order) {
  const paid = sum(lines.map((line) => line.paid))
  const kept = paid ? sum(lines.map(keptOf)) / paid : 1
  return (['point', 'growth'] as const).map((account) => ({
    account,
    amount: Math.floor((money.pay_money * kept) / 100),
    from_type: 'memberconsume' as const,
    type_tag: order_id,
  }))
}

/** Books what the customer earns with an order. After a later refund, it takes back what the refunded goods had earned. */
export function settleRewards({ wallets }: ShopState, order: Order) {
  for (const { account, amount, from_type, type_tag } of rewardsFor(order)) {
    const booked = wallets
      .entriesOf(order.buyer, [account])
      .filter((entry) => entry.from_type === from_type && entry.type_tag === type_tag)
    const rest = amount - sum(booked.map((entry) => entry.amount))
    wallets.book(order.buyer, { account, amount: rest, from_type, type_tag })
  }
}

/** Gives what full reductions promise besides a lower price, if the customer keeps everything that was ordered. */
function giveGifts(shop: ShopState, { buyer, order_id, lines, reductions }: Order) {
  if (lines.some((line) => unitsLeft(line) < line.num)) return
  for (const { rule } of reductions) {
    const coupons = Object.entries(rule.coupons ?? {}).flatMap(([id, num]) => Array<string>(num).fill(id))
    const reward = { point: rule.points, coupons: coupons.join(',') }
    grant(shop, buyer, reward, { from_type: 'manjian', type_tag: order_id })
  }
}

/** The customer has received the goods, and now gets everything that comes with them. */
export function completeOrder(shop: ShopState, order: Order) {
  advance(order, 'completed')
  settleRewards(shop, order)
  giveGifts(shop, order)
  for (const follow of shop.orders.whenCompleted) follow(order)
}

/** Does the shop's next step for an order: takes a payment from outside the app, sends the goods, or delivers them. */
export function moveOn(shop: ShopState, order: Order) {
  if (isWaiting(order)) return
  // Virtual goods don't have to be sent.
  const status =
    order.delivery.type === 'virtual' && order.status === 'paid' ? 'completed' : next[order.status]
  if (status === 'paid') shop.payments.settle(order.due)
  else if (status === 'completed') completeOrder(shop, order)
  else if (status) advance(order, status)
}

/**
 * Moves an order on in development, as in `/_shop/order?order_id=12`: one step, or with `to=shipped` up to that state.
 * Without an id, it is the newest order. `to=closed` closes it.
 */
export function moveOrder(shop: ShopState, query: URLSearchParams) {
  const id = query.get('order_id')
  const order = id ? shop.orders.all.find(({ order_id }) => order_id === Number(id)) : shop.orders.all.at(-1)
  if (!order) return null
  const to = query.get('to')
  if (to === 'closed') closeOrder(shop, order)
  else {
    let before
    do {
      before = order.status
      moveOn(shop, order)
    } while (to && order.status !== to && order.status !== before)
  }
  return { order_id: order.order_id, order_no: order.order_no, status: order.status }
}
