import type { OrderCounts } from '../../src/features/member/contract.ts'
import { orderStates, type OrderListFields, type OrderState } from '../../src/features/orders/contract.ts'
import { pageOf, type Call } from '../protocol.ts'
import { canEvaluate, isEvaluated } from './evaluation.ts'
import { timeOf } from './events.ts'
import type { Order, OrderStatus } from './order.ts'
import { orderRecord } from './record.ts'
import { casesIn, isUnderWay } from './refund/refund.ts'

const statusIn: Record<Exclude<OrderState, 'all'>, OrderStatus> = {
  waitpay: 'unpaid',
  waitsend: 'paid',
  waitconfirm: 'shipped',
  waitrate: 'completed',
}

export const isIn = (state: OrderState) => (order: Order) =>
  state === 'all' || order.status === statusIn[state]

/** How many orders a member still has to act on or wait for. */
export const countsOf = (orders: Order[]): OrderCounts => ({
  waitpay: orders.filter(isIn('waitpay')).length,
  waitsend: orders.filter(isIn('waitsend')).length,
  waitconfirm: orders.filter(isIn('waitconfirm')).length,
  waitrate: orders.filter((order) => canEvaluate(order) && !isEvaluated(order)).length,
  refunding: casesIn(orders).filter(({ refund }) => isUnderWay(refund)).length,
})

/** The first second of a day, which is written as in 2026-03-01. */
const startOf = (day: string | undefined, otherwise: number, later = 0) =>
  day ? new Date(`${day}T00:00`).getTime() / 1000 + later : otherwise

type Listing = Call<OrderListFields & { start_time?: string; end_time?: string }>

/** The requested page of these orders, filtered by state, day and id, the newest first. */
export function orderListing({ fields, shop, origin }: Listing, orders: Order[]) {
  const state = orderStates.find((each) => each === fields.order_status) ?? 'all'
  const from = startOf(fields.start_time, 0)
  const to = startOf(fields.end_time, Infinity, 24 * 3600)
  const found = orders
    .filter(isIn(state))
    .filter((order) => timeOf(order, 'unpaid') >= from && timeOf(order, 'unpaid') < to)
    .filter(({ order_id }) => !Number(fields.order_id) || order_id === Number(fields.order_id))
    .reverse()
  const { list, ...page } = pageOf(found, fields)
  return {
    ...page,
    // Only details have this time in the order itself.
    list: list.map((order) => ({ ...orderRecord(order, shop, origin), auto_close: undefined })),
    auto_close: shop.orders.autoClose,
  }
}
