import { ref } from 'vue'
import { askToClose } from '@/features/payment/paymentQuestions'
import { lastNumberFor, tradeNumberFor } from '@/features/payment/tradeNumber'
import { usePayment } from '@/features/payment/usePayment'
import { accountInfo } from '@/features/wallet/contract'
import type { Endpoint, Reply } from '@/services/endpoint'
import { everyRow } from '@/services/everyRow'
import { formatCents, toCents } from '@/services/money'
import { request, requestPage, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { servedCustomer } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { useLoad } from '@/ui/states/useLoad'
import {
  closePresaleOrder,
  deletePresaleOrder,
  payPresaleDeposit,
  payPresaleFinal,
  presaleOrderDetail,
  presaleOrderPage,
  refundPresaleDeposit,
  type PresaleOrder,
} from './contract'
import { depositName, isMissing, paymentNames, presaleDue, type PresaleSum } from './orderRules'

type Id = PresaleOrder['id']

const ask = (order_id: Id) => request(presaleOrderDetail, { order_id })
const changeOnce = (
  endpoint: Endpoint<{ order_id: number | string }, undefined, object>,
  isDone: (order: PresaleOrder) => boolean,
) => sendOnce((order_id: Id) => request(endpoint, { order_id }), { ask, isDone })

/**
 * The names by which the last trade number of a deposit is found. The checkout has kept it by the goods alone. So it belongs to this
 * order only if the customer has booked these goods once. A salesman may have booked them for several customers.
 */
async function namesForDeposit(order: PresaleOrder) {
  const [names, atCheckout] = [paymentNames(order), [depositName(order)]]
  if (lastNumberFor(names) || !lastNumberFor(atCheckout) || servedCustomer.get()) return names
  const orders = await everyRow((page) => requestPage(presaleOrderPage, { order_status: '' }, page))
  const isOnlyOne = orders.data?.filter((other) => depositName(other) === depositName(order)).length === 1
  return isOnlyOne ? atCheckout : names
}

/**
 * What customers do with their presale orders, in the list and the details. `run` knows the codes of the shop's actions;
 * any other does nothing. `reload` is called for an order that has changed, or may have, and `deleted` for one that is gone.
 */
export function usePresaleOperations(reload: () => unknown, deleted = reload) {
  const payment = usePayment()
  const account = useLoad(() => request(accountInfo, { account_type: 'balance,balance_money' }), {
    membersOnly: true,
  })
  const memberBalance = () => toCents(account.data?.balance ?? 0) + toCents(account.data?.balance_money ?? 0)

  const orderClose = changeOnce(closePresaleOrder, ({ order_status }) => order_status === -1)
  const refundDeposit = changeOnce(
    refundPresaleDeposit,
    ({ refund_status, order_status }) => refund_status > 0 || order_status === -1,
  )
  const deleteOrder = sendOnce((order_id: Id) => request(deletePresaleOrder, { order_id }), {
    async ask(order_id) {
      const reply = await ask(order_id)
      return isMissing(reply) ? { ...reply, code: 0, data: undefined } : reply
    },
    isDone: (order?: PresaleOrder) => !order,
  })
  const startFinal = sendOnce(
    (order_id: Id, is_balance: 0 | 1) => request(payPresaleFinal, { order_id, is_balance }),
    { ask, isDone: ({ final_out_trade_no }) => final_out_trade_no !== '' },
  )
  /** Gives the trade number of the payment. */
  async function orderPayFinal(order_id: Id) {
    const reply = await startFinal(order_id, isBalance.value ? 1 : 0)
    return { ...reply, data: reply.state?.final_out_trade_no ?? reply.data }
  }

  const change =
    (question: string, send: typeof orderClose | typeof deleteOrder, changed: () => unknown = reload) =>
    async (order: PresaleOrder) => {
      if (!(await askToClose(paymentNames(order), question))) return
      const hasFailed = toastIfFailed(await send(order.id))
      await (hasFailed ? reload() : changed())
    }

  /** The trade number of a payment. */
  async function begin(asked: Promise<Reply<string>>) {
    const reply = await asked
    if (!toastIfFailed(reply)) return reply.data
    // The order may have changed at the shop, or the balance may have paid.
    void reload()
    return undefined
  }

  const isBalance = ref(false)
  const openPaymentPopup = (payType: PresaleSum) => (order: PresaleOrder) => {
    const amounts = () => presaleDue(order, payType, memberBalance())
    isBalance.value = false
    return payment.open({
      paySource: 'presale',
      payMoney: () => formatCents(isBalance.value ? amounts().rest : amounts().due),
      // The account may arrive after the popup has opened.
      get balance() {
        if (!amounts().deduction) return undefined
        return {
          isBalance,
          balanceDeduct: () => formatCents(amounts().deduction),
          useBalance: () => (isBalance.value = !isBalance.value),
        }
      },
      subjects: paymentNames(order),
      exists: true,
      async confirm() {
        const due = formatCents(amounts().due)
        if (payType === 'final_money') {
          return tradeNumberFor([], due, () => begin(orderPayFinal(order.id)), {
            begun: order.final_out_trade_no,
          })
        }
        const create = () => begin(request(payPresaleDeposit, { order_id: order.id }))
        return tradeNumberFor(await namesForDeposit(order), due, create)
      },
    })
  }

  const operations: Partial<Record<string, (order: PresaleOrder) => unknown>> = {
    orderPayDeposit: openPaymentPopup('presale_deposit_money'),
    orderPayFinal: openPaymentPopup('final_money'),
    refundDeposit: change('您确定要退定金吗？', refundDeposit),
    orderClose: change('您确定要关闭该订单吗？', orderClose),
    deleteOrder: change('您确定要删除该订单吗？', deleteOrder, deleted),
  }
  return useAction(async (code: string, order: PresaleOrder) => operations[code]?.(order))
}
