import { refusalWords } from '@/assumed'
import { shareOf } from '@/features/payment/balance'
import { isAlreadyPaid, isBeingConfirmed } from '@/features/payment/paymentsUnderWay'
import { toCents } from '@/services/money'
import { timeStampTurnTime } from '@/services/time'
import type { PresaleOrder } from './contract'

/** A payment of a presale, by the field with its amount. */
export type PresaleSum = 'presale_deposit_money' | 'final_money'

/** The name of a deposit's payment that began at the checkout, which never learns the order's id. */
export const depositName = ({
  presale_id,
  sku_id,
  num,
}: Pick<PresaleOrder, 'presale_id' | 'sku_id' | 'num'>) => `presale/${presale_id}/${sku_id}/${num}`

/** The names of the payment that is due. */
export const paymentNames = (order: PresaleOrder) =>
  order.order_status === 0
    ? [depositName(order), `presale-deposit-${order.id}`]
    : [`presale-final-${order.id}`, order.final_out_trade_no]

/** Whether the payment that is due was made on this phone, but the shop's last answer doesn't know it yet. */
export function wasPresaleJustPaid(order: PresaleOrder) {
  // The customer may book the same goods again. A payment that the shop knows of may be that of the earlier booking.
  if (order.order_status === 0) return isBeingConfirmed(depositName(order))
  return order.order_status === 1 && paymentNames(order).some(isAlreadyPaid)
}

export const statusName = ({ refund_status, order_status_name }: PresaleOrder) =>
  refund_status === 1 ? '退款中' : order_status_name

/** Whether the shop has refused because there is no such order. */
export const isMissing = ({ code, message }: { code: number; message: string }) =>
  code < 0 && refusalWords.missing.test(message)

const awaitsRefund = ({ refund_status }: PresaleOrder) => refund_status !== 0 && refund_status !== -1

/** The payment that comes next. There is none while the customer waits to get the deposit back. */
export function nextPayment(order: PresaleOrder): PresaleSum | undefined {
  if (order.order_status === 0) return 'presale_deposit_money'
  return order.order_status === 1 && !awaitsRefund(order) ? 'final_money' : undefined
}

/** From when or until when the rest can be paid. `timestamp` is the shop's time in seconds. */
export function windowText(order: PresaleOrder, timestamp: number) {
  if (nextPayment(order) !== 'final_money') return undefined
  const { pay_start_time, pay_end_time } = order
  return pay_start_time > timestamp
    ? `尾款开始支付时间：${timeStampTurnTime(pay_start_time)}`
    : `尾款支付结束时间：${timeStampTurnTime(pay_end_time)}`
}

/**
 * What the customer sees of an order's actions. `timestamp` is the shop's time in seconds. After a refused refund, only the
 * list offers to ask for it again.
 */
export function presaleButtons(order: PresaleOrder, timestamp: number, isList = false) {
  const { order_status, is_deposit_back, pay_start_time, pay_end_time } = order
  const isOpen = pay_start_time < timestamp && timestamp < pay_end_time
  // Leaves out what could take the money twice or lose it.
  const actions = wasPresaleJustPaid(order)
    ? order.action.filter(({ action }) => action === 'deleteOrder')
    : order.action
  const isRefundable = is_deposit_back === 0 && (isList ? !awaitsRefund(order) : order.refund_status === 0)
  return actions
    .filter(({ action }) => action !== 'refundDeposit' || isRefundable)
    .map(({ action, title }) => ({
      action,
      title,
      disabled: action === 'orderPayFinal' && (awaitsRefund(order) || order_status === -1 || !isOpen),
    }))
}

/** What is left to pay of one of the payments in cents, and how it is shared if the balance pays, too. */
export function presaleDue(order: PresaleOrder, payType: PresaleSum, memberBalance: number) {
  const { order_status, final_out_trade_no, order_money, presale_deposit_money } = order
  const isFinal = payType === 'final_money'
  const spent = isFinal ? order.balance_final_money : order.balance_deposit_money
  const due = toCents(order[payType]) - (toCents(spent) || 0)
  // Once a payment has begun, its part of the balance is already taken. For the deposit, that happened at the checkout.
  const takesBalance = isFinal && order_status === 1 && !final_out_trade_no
  const limit = toCents(order_money) - toCents(presale_deposit_money)
  return { due, ...shareOf(due, takesBalance ? Math.min(limit, memberBalance) : 0) }
}
