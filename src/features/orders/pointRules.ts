import { isAlreadyPaid } from '@/features/payment/paymentsUnderWay'
import { deliveredType, detailRoute } from './orderRules'
import type { PointOrder } from './pointContract'

const states = [
  { status: 0, name: '待支付', icon: 'order/order-icon.png' },
  { status: 1, name: '已完成', icon: 'order/order-icon-received.png' },
  { status: -1, name: '已关闭', icon: 'order/order-icon-close.png' },
]
export const stateOf = ({ order_status }: PointOrder) => states.find(({ status }) => status === order_status)

/**
 * Whether an exchange was paid on this phone, but is unpaid in the shop's last answer. Goes by the trade number, because an order
 * can have the same id.
 */
export const wasExchangeJustPaid = ({ order_status, out_trade_no }: PointOrder) =>
  order_status === 0 && isAlreadyPaid(out_trade_no)

/** Whether the customer can still pay for an exchange, or close it. */
export const isOpen = (order: PointOrder) =>
  order.order_status === 0 && order.type === 1 && !wasExchangeJustPaid(order)

/** The address of the order that sends exchanged goods, once there is one. */
export const shipmentLink = ({ type, relate_order_id, delivery_type }: PointOrder) =>
  type === 1 && relate_order_id
    ? `${detailRoute({ order_type: deliveredType(delivery_type) })}?order_id=${relate_order_id}`
    : undefined

/** The address of an exchange's details. Once its goods are being sent, these are the details of the order that sends them. */
export const pointDetailLink = (order: PointOrder) =>
  shipmentLink(order) ?? `/copyPage/order/detail_point/detail_point?order_id=${order.order_id}`
