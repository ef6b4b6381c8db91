import { isAlreadyPaid, orderName } from '@/features/payment/paymentsUnderWay'
import { hasSpoken, inquire } from '@/services/request'
import { orderDetail, type Order, type OrderAction } from './contract'

type Named = Pick<Order, 'order_id' | 'out_trade_no'>

/** Whether an order was paid on this phone, but the shop's last answer doesn't know it yet. */
export const isBeingPaid = (order: Named & Pick<Order, 'order_status'>) =>
  order.order_status === 0 && isAlreadyPaid(orderName(order))

/** Whether the shop still waits for the payment of each. Where it refuses to speak of one, it has to say why. */
export async function areDue(orders: readonly Named[], endpoint = orderDetail) {
  const replies = await Promise.all(orders.map(({ order_id }) => inquire(endpoint, { order_id })))
  return replies.every((reply) => !hasSpoken(reply) || reply.data.order_status === 0)
}

/** What would take the money twice, or lose it. */
const endsPayment = ({ action }: OrderAction) => ['orderPay', 'daiOrderPay', 'orderClose'].includes(action)

/** What can be done with such an order meanwhile. */
export const withoutPayment = (actions: readonly OrderAction[]) =>
  actions.filter((action) => !endsPayment(action))
