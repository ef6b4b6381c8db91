import type { OrderCounts } from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'
import { casesIn, isUnderWay } from '../refunds/refund.ts'
import type { Order, OrderStatus } from './order.ts'

/** The orders of all customers, the oldest first. */
export function createOrders() {
  const orders: Order[] = []
  const of = (member_id: number) => orders.filter(({ buyer }) => buyer.member_id === member_id)
  return {
    /** Seconds after which an unpaid order closes. */
    autoClose: 30 * 60,
    all: orders,
    of,
    /**
     * The order that a request has created already. The app sends it again when the answer was lost. So nobody has paid
     * yet; what needs no payment in the app is only taken for the same purchase for a minute.
     */
    createdBy: (request: string) =>
      orders.find((order) => {
        const { status, settlement, money, events } = order
        if (order.request !== request || status === 'closed') return false
        if (settlement.is_pay && money.pay_money) return status === 'unpaid'
        return Date.now() / 1000 - (events[0]?.time ?? 0) < 60
      }),
    countsOf({ member_id }: Member): OrderCounts {
      const count = (status: OrderStatus) => of(member_id).filter((order) => order.status === status).length
      return {
        waitpay: count('unpaid'),
        waitsend: count('paid'),
        waitconfirm: count('shipped'),
        waitrate: count('completed'),
        refunding: casesIn(of(member_id)).filter(({ refund }) => isUnderWay(refund)).length,
      }
    },
  }
}
