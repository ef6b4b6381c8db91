import { dateText } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { sum } from '../orders/bill.ts'
import { timeOf } from '../orders/events.ts'
import type { Order } from '../orders/order.ts'
import { keptOf, unitsLeft } from '../orders/refund/refund.ts'
import { pageOf, type Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { orderCommission } from './commissions.ts'

/** A time span in seconds, including `from` but not `to`. */
export interface Span {
  from: number
  to: number
}

const seconds = (time: Date) => time.getTime() / 1000

/** The days from the first to the last, as in 2026-03-01. If one is missing, the span is open on that side. */
export const daysBetween = (first = '', last = ''): Span => {
  const [year = 0, month = 1, day = 0] = last.split('-').map(Number)
  return {
    from: first ? seconds(new Date(`${first}T00:00`)) : 0,
    to: last ? seconds(new Date(year, month - 1, day + 1)) : Infinity,
  }
}

/** The months from the first to the last, as in 2026-03. */
export const monthsBetween = (first = '', last = first): Span => {
  const [year = 0, month = 1] = last.split('-').map(Number)
  return {
    from: first ? seconds(new Date(`${first}-01T00:00`)) : 0,
    to: last ? seconds(new Date(year, month, 1)) : Infinity,
  }
}

/** The latest months, the newest first, as in 2026-03. */
export const lastMonths = (count: number) => {
  const today = new Date()
  return Array.from({ length: count }, (_, back) =>
    dateText(new Date(today.getFullYear(), today.getMonth() - back, 1)).slice(0, 7),
  )
}

export const isIn =
  ({ from, to }: Span) =>
  (time: number) =>
    time >= from && time < to

/** When an order was placed. */
export const orderTime = (order: Order) => timeOf(order, 'unpaid')

/** Whether all that was ordered has been refunded. */
export const isRefunded = ({ lines }: Order) => !lines.some(unitsLeft)

/** Whether an order is a sale. Unpaid, closed and refunded orders aren't. */
export const isSold = (order: Order) =>
  order.status !== 'unpaid' && order.status !== 'closed' && !isRefunded(order)

/** The state of an order's commission: 1 to be settled, 2 settled, 3 none because the order was refunded. */
export function settlementOf(order: Order) {
  if (isRefunded(order)) return 3
  return order.status === 'completed' ? 2 : 1
}

interface OrderFilter {
  /** The first and the last day, as in 2026-03-01. */
  first?: string
  last?: string
  /** The customer's name or phone number. */
  customer?: string
  order_no?: string
}

export const says = (word: string) => (text: string) => text.includes(word.trim())

/** Whether an order matches the days, the customer and the order number of a filter. Empty fields are ignored. */
export function isWanted({ first, last, customer = '', order_no = '' }: OrderFilter) {
  const isInDays = isIn(daysBetween(first, last))
  return (order: Order) =>
    [order.buyer.nickname, order.buyer.mobile].some(says(customer)) &&
    says(order_no)(order.order_no) &&
    isInDays(orderTime(order))
}

/** The salesman who sold an order: the one who had reserved its buyer from the pool, or who served the buyer at that time. */
export function sellerOf({ members, pool }: ShopState, order: Order): Member | undefined {
  const { buyer } = order
  const time = orderTime(order)
  const { parent_id } = buyer.former && time < buyer.former.until ? buyer.former : buyer
  const isParent = ({ member_id, role }: Member) => member_id === parent_id && role === 'salesman'
  return pool.reservationOf(buyer, time)?.salesman ?? members.find(isParent)
}

/**
 * Whether an order belongs to a member of staff. Salesmen have what they and their teams have sold, the national agent
 * has the orders of all customers.
 */
export function countsFor(shop: ShopState, staff: Member) {
  const salesmen = new Set(shop.staff.visibleTo(staff).salesmen)
  return (order: Order) => {
    if (staff.role === 'agent') return order.buyer.role === 'customer'
    const seller = sellerOf(shop, order)
    return seller !== undefined && salesmen.has(seller)
  }
}

/** All sales of a member of staff, as in `countsFor`, the newest first. */
export function salesOf(shop: ShopState, staff: Member, span?: Span): Order[] {
  const counts = countsFor(shop, staff)
  const isInTime = isIn(span ?? { from: 0, to: Infinity })
  return shop.orders.all
    .filter((order) => isSold(order) && isInTime(orderTime(order)) && counts(order))
    .reverse()
}

/** The buyers of these orders, each once. */
export const buyersOf = (orders: readonly Order[]) => [...new Set(orders.map(({ buyer }) => buyer))]

/** What customers have paid for the goods that they keep, in cents. Commission is calculated from the same amounts. */
export const moneyOf = (orders: readonly Pick<Order, 'lines'>[]) =>
  sum(orders.flatMap(({ lines }) => lines).map(keptOf))

/** What a member of staff earns on these sales, in cents. The national agent earns nothing. */
export function earnedWith(shop: ShopState, staff: Member, sales: readonly Order[]) {
  if (staff.role !== 'salesman') return 0
  const { level } = shop.staff.positionOf(staff)
  return sales.reduce((sum, order) => sum + orderCommission(order, level), 0)
}

/** The requested page of a list, as the workbench gets it. Only the rows of this page are turned into records. */
export function staffPageOf<Item, Row>(
  items: readonly Item[],
  fields: Call<{ page: number; page_size: number }>['fields'],
  recordOf: (item: Item) => Row,
) {
  return { total: items.length, data: pageOf(items, fields).list.map(recordOf) }
}
