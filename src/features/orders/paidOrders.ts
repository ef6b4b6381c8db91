import { isAlreadyPaid, keptNumber, orderName } from '@/features/payment/paymentsUnderWay'
import { inquire } from '@/services/request'
import { orderDetail, type Order, type OrderAction } from './contract'

type Named = Pick<Order, 'order_id' | 'out_trade_no'>

/** Whether an order was paid on this phone, but the shop's last answer doesn't know it yet. */
export const isBeingPaid = (order: Named & Pick<Order, 'order_status'>) =>
  order.order_status === 0 && isAlreadyPaid(orderName(order))

/**
 * The names under which orders are paid: none if the shop no longer waits for one of them. Somebody else may have paid it, of
 * which the number that was kept here for them knows nothing.
 */
export async function dueNames(orders: readonly Named[], endpoint = orderDetail) {
  const names = orders.map(orderName).sort()
  if (!keptNumber(names)) return names
  const replies = await Promise.all(orders.map(({ order_id }) => inquire(endpoint, { order_id })))
  return replies.every(({ code, data }) => code < 0 || data.order_status === 0) ? names : []
}

/** What would take the money twice, or lose it. */
const endsPayment = ({ action }: OrderAction) => ['orderPay', 'daiOrderPay', 'orderClose'].includes(action)

/** What can be done with such an order meanwhile. */
export const withoutPayment = (actions: readonly OrderAction[]) =>
  actions.filter((action) => !endsPayment(action))
