import { noOrders, type OrderCounts } from '../../src/features/member/contract.ts'
import type { Member } from '../account/members.ts'
import type { Order, OrderStatus } from './order.ts'

/** Orders from before the shop's start, of which only the number is known. */
const earlier: Partial<Record<number, OrderCounts>> = {
  101: { waitpay: 1, waitsend: 3, waitconfirm: 12, waitrate: 128, refunding: 1 },
}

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
     * The order that a request has created before. The app sends it again when the answer was lost, and then nobody has
     * paid yet, unless there was nothing to pay.
     */
    createdBy: (request: string) =>
      orders.find((order) => {
        const age = Date.now() / 1000 - (order.events[0]?.time ?? 0)
        const isNew = order.status === 'unpaid' || (!order.money.pay_money && age < 60)
        return order.request === request && isNew
      }),
    countsOf({ member_id }: Member): OrderCounts {
      const before = earlier[member_id] ?? noOrders
      const count = (status: OrderStatus) => of(member_id).filter((order) => order.status === status).length
      return {
        ...before,
        waitpay: before.waitpay + count('unpaid'),
        waitsend: before.waitsend + count('paid'),
        waitconfirm: before.waitconfirm + count('shipped'),
        waitrate: before.waitrate + count('completed'),
      }
    },
  }
}
