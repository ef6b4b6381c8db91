import { sum } from '../bill.ts'
import type { Order, OrderLine } from '../order.ts'

/** A refund begins as `applied`. The shop pays it at once, or first agrees to a return and waits for the goods. */
export type RefundStatus = 'applied' | 'agreed' | 'returned' | 'refunded' | 'refused' | 'withdrawn'

/** A refund for units of a line. The amount is in cents, times in seconds. */
export interface Refund {
  refund_no: string
  status: RefundStatus
  num: number
  amount: number
  /** What the customer asked for, if the shop has paid a different amount. */
  asked?: number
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

/** What was paid for a line and hasn't been refunded, in cents; at least 0, as a refund can also include the freight. */
export const keptOf = ({ paid, refunds = [] }: OrderLine) =>
  Math.max(
    refunds.reduce((left, { status, amount }) => left - (status === 'refunded' ? amount : 0), paid),
    0,
  )

/** How many units of a line haven't been refunded yet. */
export const unitsLeft = (line: OrderLine) => line.num - sum(refundedOf(line).map(({ num }) => num))

/** The refund for units of a line, without the freight. The last units get all that is left. */
export function amountFor(line: OrderLine, num: number) {
  if (num < unitsLeft(line)) return Math.floor((line.paid * num) / line.num)
  return line.paid - sum(refundedOf(line).map(({ amount }) => amount))
}

/** How many units of a line are in a refund under way. */
export function unitsAsked(line: OrderLine) {
  const refund = newestRefund(line)
  return refund && isUnderWay(refund) ? refund.num : 0
}

/**
 * The freight and the costs of an invoice, which are refunded with the last units of an order that was never sent.
 * `unitsBack` returns how many units of a line are refunded.
 */
export const freightFor = ({ status, lines, money }: Order, unitsBack: (line: OrderLine) => number) =>
  status === 'paid' && lines.every((line) => unitsBack(line) >= unitsLeft(line))
    ? money.delivery_money + money.invoice_money + money.invoice_delivery_money
    : 0

/** The whole refund for units of a line, in addition to the refunds that are already under way. */
export const refundFor = (order: Order, line: OrderLine, num: number) =>
  amountFor(line, num) + freightFor(order, (other) => (other === line ? num : unitsAsked(other)))

/**
 * The part of a refund that goes to the customer's balance. For an order that was paid in the app, that is all of it.
 * For any other order, the refund first returns what was paid from the balance, and the shop pays the rest outside the
 * app.
 */
export function toBalance({ settlement, money, lines }: Order, refund: Refund) {
  if (settlement.is_pay) return refund.amount
  const others = lines.flatMap(refundedOf).filter((other) => other !== refund)
  const rest = money.balance_money - sum(others.map(({ amount }) => amount))
  return Math.min(refund.amount, Math.max(rest, 0))
}

/** The points that were used to pay for units of a line. The last units of the order get all that are left. */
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
