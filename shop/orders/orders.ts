import type { Order } from './order.ts'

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
    /** Called when a customer has received an order. */
    whenCompleted: [] as ((order: Order) => void)[],
  }
}
