import { timeOf } from '../orders/events.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { orderTime } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import { ordersOf, rateFor } from './commissions.ts'
import type { Distributor } from './distributors.ts'

/** A change of a distributor's account. The amount is in cents, the time in seconds. */
export interface Booking {
  type: 'order' | 'refund' | 'withdraw' | 'return'
  /** The order or withdrawal behind it. */
  source: string
  amount: number
  create_time: number
  order?: Order
}

const sumOf = (bookings: readonly Booking[]) => bookings.reduce((sum, { amount }) => sum + amount, 0)

const refundsIn = ({ refunds = [] }: OrderLine) =>
  refunds
    .filter(({ status }) => status === 'refunded')
    .map(({ amount, log }) => ({ amount, time: log.at(-1)?.time ?? 0 }))

/** The commission of a completed order, and what later refunds take back of it. */
function bookingsFor(shop: ShopState, distributor: Distributor, order: Order): Booking[] {
  const rate = rateFor(shop, order, distributor)
  const completed = timeOf(order, 'completed')
  const refunds = order.lines.flatMap(refundsIn).filter(({ time }) => time > completed)
  const times = [...new Set(refunds.map(({ time }) => time))].sort((one, other) => one - other)
  const earnedAt = (time: number) =>
    order.lines.reduce((sum, line) => {
      const given = refundsIn(line).filter((refund) => refund.time <= time)
      const kept = given.reduce((left, { amount }) => left - amount, line.paid)
      return sum + Math.round((kept * rate) / 100)
    }, 0)
  return [completed, ...times].map((create_time, index, all) => ({
    order,
    create_time,
    source: order.order_no,
    type: index ? 'refund' : 'order',
    amount: earnedAt(create_time) - (index ? earnedAt(all[index - 1] ?? 0) : 0),
  }))
}

/** All changes of a distributor's account, the newest first. */
export function bookingsOf(shop: ShopState, distributor: Distributor): Booking[] {
  const completed = ordersOf(shop, distributor).filter(({ status }) => status === 'completed')
  const withdrawn = shop.distribution.withdrawals
    .filter((withdrawal) => withdrawal.distributor === distributor)
    .flatMap(({ id, amount, status, create_time, audit_time }): Booking[] => {
      const source = `YJ${create_time}${String(id).padStart(4, '0')}`
      const asked: Booking = { type: 'withdraw', source, amount: -amount, create_time }
      if (status !== 'refused') return [asked]
      return [asked, { type: 'return', source, amount, create_time: audit_time }]
    })
  return [...completed.flatMap((order) => bookingsFor(shop, distributor, order)), ...withdrawn]
    .filter(({ amount }) => amount)
    .sort((one, other) => other.create_time - one.create_time)
}

/** The money in a distributor's account, in cents. Commission for this month's orders can be withdrawn from next month on. */
export function accountOf(shop: ShopState, distributor: Distributor, time = Date.now() / 1000) {
  const bookings = bookingsOf(shop, distributor).filter(({ create_time }) => create_time <= time)
  const day = new Date(time * 1000)
  const month = new Date(day.getFullYear(), day.getMonth()).getTime() / 1000
  const inHand = sumOf(bookings.filter(({ order }) => order && orderTime(order) >= month))
  return { inHand, available: Math.max(sumOf(bookings) - inHand, 0) }
}
