import { isAlreadyPaid } from '@/features/payment/paymentsUnderWay'
import type { Order, OrderAction } from './contract'

/** Whether an order was paid on this phone, but the shop's last answer doesn't know it yet. */
export const isBeingPaid = ({ order_status, out_trade_no }: Pick<Order, 'order_status' | 'out_trade_no'>) =>
  order_status === 0 && isAlreadyPaid(out_trade_no)

/** What would take the money twice, or lose it. */
const endsPayment = ({ action }: OrderAction) => ['orderPay', 'daiOrderPay', 'orderClose'].includes(action)

/** What can be done with such an order meanwhile. */
export const withoutPayment = (actions: readonly OrderAction[]) =>
  actions.filter((action) => !endsPayment(action))
