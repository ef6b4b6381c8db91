import { isAlreadyPaid, orderIdsOf, orderName } from '@/features/payment/paymentsUnderWay'
import { showToast } from '@/platform/dialogs'
import { within } from '@/platform/wait'
import { toCents } from '@/services/money'
import { hasSpoken, inquire, toastIfFailed } from '@/services/request'
import { orderDetail, type Order, type OrderAction } from './contract'

type Named = Pick<Order, 'order_id' | 'out_trade_no'>

/** Whether an order was paid on this phone, but is still unpaid in the shop's last answer. */
export const wasJustPaid = (order: Named & Pick<Order, 'order_status'>) =>
  order.order_status === 0 && isAlreadyPaid(orderName(order))

/** An order as a list or the details show it. */
type Shown = Named & Pick<Order, 'pay_money'>

/**
 * Whether an order is still unpaid, and hasn't changed since it was shown. `tradeNo` is the number of its earlier payment, which
 * the shop may have written into the order.
 */
const isStillDue = (shown: Shown, { order_status, pay_money, out_trade_no }: Order, tradeNo: string) =>
  order_status === 0 &&
  (!pay_money || toCents(pay_money) === toCents(shown.pay_money)) &&
  ['', tradeNo, shown.out_trade_no].includes(out_trade_no)

/**
 * Whether orders can still be paid by an earlier trade number. If the shop refuses to show one of them, they can't, and the
 * request for a new number says why. `undefined`, after a toast, if the shop hasn't answered.
 */
export async function areDue(orders: readonly Shown[], tradeNo: string, endpoint = orderDetail) {
  const replies = await Promise.all(
    orders.map(async (order) => {
      const reply = await inquire(endpoint, { order_id: order.order_id })
      return { ...reply, isDue: isStillDue(order, reply.data, tradeNo) }
    }),
  )
  const lost = replies.find((reply) => !hasSpoken(reply))
  if (lost) return void toastIfFailed(lost)
  return replies.every(({ isDue }) => isDue)
}

/**
 * Whether the orders among a payment's subjects are unpaid. One of them may have been closed, or paid under a different trade
 * number, for example on a colleague's phone. A toast then says so. If the shop refuses to answer or takes too long, they count
 * as unpaid.
 */
export async function areUnpaid(subjects: readonly string[]) {
  const replies = await Promise.all(
    orderIdsOf(subjects).map((order_id) => within(5, inquire(orderDetail, { order_id }))),
  )
  const haveChanged = replies.some((reply) => reply && reply.code >= 0 && reply.data.order_status)
  if (haveChanged) showToast({ title: '订单有变化，请查看订单' })
  return !haveChanged
}

/** Actions that could take the money twice, or lose it. */
const risksMoney = ({ action }: OrderAction) => ['orderPay', 'daiOrderPay', 'orderClose'].includes(action)

/** What can still be done with an order that was just paid. */
export const withoutPayment = (actions: readonly OrderAction[]) =>
  actions.filter((action) => !risksMoney(action))
