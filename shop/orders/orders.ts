import type { OrderCounts } from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'
import { casesIn, isUnderWay } from './refund/refund.ts'
import type { Order, OrderStatus } from './order.ts'

/** The orders of all customers, the oldest first. */
export function createOrders() {
  const orders: Order[] = []
  const of = (member_id: number) => orders.filter(({ buyer }) => buyer.member_id === member_id)
  return {
    /** Seconds after which an unpaid order closes. */
    autoClose: 30 * 60,
    /** Seconds after which a sent order counts as received. */
    autoReceive: 7 * 86_400,
    all: orders,
    of,
    /** What else follows when a customer has what he ordered. */
    whenCompleted: [] as ((order: Order) => void)[],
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
