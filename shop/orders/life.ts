import { formatCents } from '../../src/services/money.ts'
import type { Member } from '../account/members.ts'
import { customerCard, openCard } from '../member/levels/cards.ts'
import type { ShopState } from '../state.ts'
import type { Delivery, Order, OrderLine, OrderStatus } from './order.ts'

/** An order that a checkout has put together. */
export type OrderDraft = Omit<
  Order,
  'order_id' | 'order_no' | 'out_trade_no' | 'due' | 'status' | 'events' | 'lines'
> & { lines: Omit<OrderLine, 'order_goods_id'>[] }

/** The numbers by which the app knows the kinds of delivery. */
export const orderTypes: Record<Delivery['type'], number> = { express: 1, store: 2, local: 3, virtual: 4 }

const now = () => Math.floor(Date.now() / 1000)

/** Brings an order into a new state. */
export function advance(order: Order, status: OrderStatus) {
  order.status = status
  order.events.push({ status, time: now() })
}

/** Takes units of a line out of the stock; a negative quantity is given back. */
export function takeGoods(
  { stock }: ShopState,
  buyer: Member,
  { sku, source }: OrderDraft['lines'][number],
  num: number,
) {
  stock.sell(sku, num, buyer.member_id)
  if (source) stock.take(source, num)
}

/** Takes what an order needs out of the stock, and its coupon, or gives them back. */
export function take(shop: ShopState, { buyer, lines, packages, coupon }: OrderDraft, times: 1 | -1) {
  for (const line of lines) takeGoods(shop, buyer, line, line.num * times)
  for (const { pack, num } of packages) shop.stock.take(pack, num * times)
  if (coupon) coupon.isUsed = times === 1
}

/** Adds an order to the shop's records. */
function enter({ orders }: ShopState, draft: OrderDraft): Order {
  const order_id = orders.all.length + 1
  const order: Order = {
    ...draft,
    order_id,
    order_no: `DD${now()}${String(order_id).padStart(4, '0')}`,
    out_trade_no: '',
    due: '',
    status: 'unpaid',
    events: [],
    lines: draft.lines.map((line, index) => ({ ...line, order_goods_id: order_id * 1000 + index + 1 })),
  }
  advance(order, 'unpaid')
  orders.all.push(order)
  return order
}

/** Creates the order for a presale or an exchange, whose goods are already paid for and taken out of the stock. */
export function createPaidOrder(shop: ShopState, draft: OrderDraft, out_trade_no: string): Order {
  const order = enter(shop, draft)
  order.out_trade_no = out_trade_no
  advance(order, 'paid')
  return order
}

/**
 * Every checkout creates its orders here, after checking that they are possible. An order that has to be paid in the
 * app closes by itself if it stays unpaid. `paid` is called when it is paid.
 */
export function createOrder(shop: ShopState, draft: OrderDraft, paid?: (order: Order) => void): Order {
  const { orders, payments, wallets } = shop
  const { buyer, money, delivery, settlement } = draft
  const order = enter(shop, draft)
  const { order_id } = order
  take(shop, order, 1)
  wallets.payOrder(buyer, order_id, { balance: money.balance_money, points: money.point_money })

  const purpose = {
    pay_money: formatCents(money.pay_money),
    pay_body: `订单 ${order.order_no}`,
    order_type: orderTypes[delivery.type],
    order_id,
  }
  order.due = payments.open(purpose, () => {
    advance(order, 'paid')
    if (order.card) openCard(shop, buyer, customerCard, order.card)
    paid?.(order)
  })
  order.out_trade_no = order.due
  if (order.status === 'unpaid' && settlement.is_pay) {
    setTimeout(() => closeOrder(shop, order), orders.autoClose * 1000).unref()
  }
  return order
}

/** Closes an unpaid order and gives everything back. Returns false for any other order, which stays as it is. */
export function closeOrder(shop: ShopState, order: Order): boolean {
  if (order.status !== 'unpaid') return false
  advance(order, 'closed')
  take(shop, order, -1)
  shop.wallets.returnOrder(order.buyer, order.order_id)
  shop.payments.close(order.due)
  return true
}
