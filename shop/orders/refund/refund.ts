import { sum } from '../bill.ts'
import type { Order, OrderLine } from '../order.ts'

/**
 * Asked for by the customer. The shop pays at once, or first agrees that the goods come back and waits until they are
 * returned.
 */
export type RefundStatus = 'applied' | 'agreed' | 'returned' | 'refunded' | 'refused' | 'withdrawn'

/** Gives units of a line back. The amount is in cents, times in seconds. */
export interface Refund {
  refund_no: string
  status: RefundStatus
  num: number
  amount: number
  points: number
  /** The customer sends the goods back. */
  returnsGoods: boolean
  reason: string
  remark: string
  log: { isCustomer: boolean; time: number; action: string; desc: string }[]
}

/** A refund and what it is for. */
export interface RefundCase {
  order: Order
  line: OrderLine
  refund: Refund
}

export const newestRefund = ({ refunds }: OrderLine) => refunds?.at(-1)

export const isUnderWay = (refund?: Refund) =>
  refund?.status === 'applied' || refund?.status === 'agreed' || refund?.status === 'returned'

const refundedOf = ({ refunds = [] }: OrderLine) => refunds.filter(({ status }) => status === 'refunded')

/** What has been paid for a line and not been given back, in cents. The freight, which comes back last, isn't part of it. */
export const keptOf = ({ paid, refunds = [] }: OrderLine) =>
  Math.max(
    refunds.reduce((left, { status, amount }) => left - (status === 'refunded' ? amount : 0), paid),
    0,
  )

/** How many units of a line haven't been refunded yet. */
export const unitsLeft = (line: OrderLine) => line.num - sum(refundedOf(line).map(({ num }) => num))

/** What units of a line bring back; the last ones all that is left. */
export function amountFor(line: OrderLine, num: number) {
  if (num < unitsLeft(line)) return Math.floor((line.paid * num) / line.num)
  return line.paid - sum(refundedOf(line).map(({ amount }) => amount))
}

/** How many units of a line the customer has asked to refund and waits for. */
export function unitsAsked(line: OrderLine) {
  const refund = newestRefund(line)
  return refund && isUnderWay(refund) ? refund.num : 0
}

/**
 * The freight and what an invoice costs, which come back with the last units of an order that was never sent. `unitsBack`
 * says how many go.
 */
export const freightFor = ({ status, lines, money }: Order, unitsBack: (line: OrderLine) => number) =>
  status === 'paid' && lines.every((line) => unitsBack(line) >= unitsLeft(line))
    ? money.delivery_money + money.invoice_money + money.invoice_delivery_money
    : 0

/** All that the customer asks for with units of a line, besides what he has asked for already. */
export const refundFor = (order: Order, line: OrderLine, num: number) =>
  amountFor(line, num) + freightFor(order, (other) => (other === line ? num : unitsAsked(other)))

/**
 * What of a refund goes to the customer's balance: all of it when the order was paid in the app. Otherwise the shop pays
 * back outside it, too, but first what the balance has paid.
 */
export function toBalance({ settlement, money, lines }: Order, refund: Refund) {
  if (settlement.is_pay) return refund.amount
  const others = lines.flatMap(refundedOf).filter((other) => other !== refund)
  const rest = money.balance_money - sum(others.map(({ amount }) => amount))
  return Math.min(refund.amount, Math.max(rest, 0))
}

/** The points among the price of units of a line; with the last units of the order, all that are left. */
export function pointsFor({ lines, money }: Order, line: OrderLine, num: number) {
  const isLast = lines.every((other) => unitsLeft(other) <= (other === line ? num : 0))
  if (isLast) return money.point_money - sum(lines.flatMap(refundedOf).map(({ points }) => points))
  return Math.floor((money.point_money * amountFor(line, num)) / sum(lines.map(({ paid }) => paid)) || 0)
}

/** The newest refund of each line, the newest first. */
export const casesIn = (orders: readonly Order[]): RefundCase[] =>
  orders
    .flatMap((order) =>
      order.lines.flatMap((line) => {
        const refund = newestRefund(line)
        return refund ? [{ order, line, refund }] : []
      }),
    )
    .sort((one, other) => (other.refund.log[0]?.time ?? 0) - (one.refund.log[0]?.time ?? 0))
