import { isAlreadyPaid, orderName } from '@/features/payment/paymentsUnderWay'
import type { Order, OrderAction } from './contract'

/** Whether an order was paid on this phone, but the shop's last answer doesn't know it yet. */
export const isBeingPaid = (order: Pick<Order, 'order_status' | 'order_id' | 'out_trade_no'>) =>
  order.order_status === 0 && isAlreadyPaid(orderName(order))

/** What would take the money twice, or lose it. */
const endsPayment = ({ action }: OrderAction) => ['orderPay', 'daiOrderPay', 'orderClose'].includes(action)

/** What can be done with such an order meanwhile. */
export const withoutPayment = (actions: readonly OrderAction[]) =>
  actions.filter((action) => !endsPayment(action))
