import { onScopeDispose, ref } from 'vue'
import { askToClose, askToPayAgain } from '@/features/payment/paymentQuestions'
import { isAlreadyPaid, orderName } from '@/features/payment/paymentsUnderWay'
import { tradeNumberFor } from '@/features/payment/tradeNumber'
import { usePayment } from '@/features/payment/usePayment'
import { showModal, showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { within } from '@/platform/wait'
import { formatCents, toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { personal } from '@/services/personal'
import { busyAsLost, reasonOf, request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { openPopup } from '@/ui/popups/openPopup'
import { closeOrder, noOrder, orderDetail, payOrders, takeDelivery, type Order } from './contract'
import { areDue } from './paidOrders'

/** The order whose lines are to be refunded all at once. The refund application reads and removes it. */
export const refundInfo = personal('refundInfo', noOrder)

/** After a lost answer, the order's status shows whether it was changed. */
const changeOnce = (endpoint: typeof closeOrder, status: number) =>
  sendOnce((order_id: number) => request(endpoint, { order_id }), {
    ask: (order_id) => request(orderDetail, { order_id }),
    isDone: ({ order_status }: Order) => order_status === status,
  })

/** How long the shop works on an order after it was closed. */
const closingTime = 2000
/** How many seconds the order's buttons wait for the screens to load again. The shop may take a minute to answer. */
const reloadTime = 3

/** The id of an order that was just closed. While the shop works on it, nothing else can be done with it on any screen. */
const closing = ref<Order['order_id']>()
let timer: ReturnType<typeof setTimeout> | undefined
/** The `reload` of every open screen: a user who goes back has to find the order closed there, too. */
const reloads = new Set<() => Promise<void>>()

/**
 * What customers do with their orders, in lists and details:
 *
 *     const { run, busy, closing } = useOrderOperations(orders.reload)
 *     <button v-for="{ action, title } in order.action" :disabled="busy" @click="run(action, order)">
 *
 * `run` knows the codes of the shop's actions; any other does nothing. `reload` loads again what the screen shows, after an order
 * has changed, or may have because the answer was lost. It also runs on hidden screens, so a long list has to keep the user's
 * place.
 */
export function useOrderOperations(reload: () => Promise<void>) {
  const ifStillHere = useStillHere()
  const payment = usePayment()
  reloads.add(reload)
  onScopeDispose(() => reloads.delete(reload))

  const closeOnce = changeOnce(closeOrder, -1)
  const receiveOnce = changeOnce(takeDelivery, 10)

  /**
   * Takes one payment for several orders. `accepted` is called as soon as there is a trade number for them. The shop refuses if
   * some were paid or closed elsewhere: then the list loads again, and `declined` gets the shop's message.
   */
  function payTogether(
    orders: Pick<Order, 'order_id' | 'out_trade_no' | 'pay_money'>[],
    accepted?: () => void,
    declined?: (message: string) => void,
  ) {
    const payMoney = formatCents(orders.reduce((sum, { pay_money }) => sum + toCents(pay_money), 0))
    const subjects = orders.map(orderName).sort()

    async function create() {
      const reply = await request(payOrders, {
        order_ids: orders.map(({ order_id }) => order_id).join(','),
      })
      if (!toastIfFailed(reply)) return reply.data
      if (!reply.answered) return undefined
      await reload()
      declined?.(reply.message)
      return undefined
    }

    return payment.open({
      paySource: '',
      payMoney,
      subjects,
      exists: true,
      async confirm() {
        const isDue = (last: string) => areDue(orders, last)
        const tradeNo = await tradeNumberFor(subjects, payMoney, create, { isDue })
        if (tradeNo) accepted?.()
        return tradeNo
      },
    })
  }

  const shareForPayment = async (order: Order) =>
    (await askToPayAgain([orderName(order)])) &&
    !isAlreadyPaid(orderName(order)) &&
    ifStillHere(() => openPopup(() => import('./AgentPayPopup.vue'), { orderId: order.order_id }))

  async function close(order: Order) {
    const { order_id } = order
    if (!(await askToClose([orderName(order)], '您确定要关闭该订单吗？'))) return
    const reply = busyAsLost(await closeOnce(order_id))
    if (reply.code >= 0) closing.value = order_id
    else if (reply.lost) toastIfFailed(reply)
    else showToast({ title: `当前订单可能存在拼团，维权等操作，${reasonOf(reply, '')}不可以关闭哦!` }, 3000)
    await within(reloadTime, reload())
    if (reply.code < 0) return
    clearTimeout(timer)
    timer = setTimeout(async () => {
      // After it has agreed, the shop may need some time to close the order.
      await within(reloadTime, Promise.all([...reloads].map((reload) => reload())))
      if (closing.value === order_id) closing.value = undefined
    }, closingTime)
  }

  async function receive({ order_id }: Order) {
    if (!(await showModal({ title: '提示', content: '您确定已经收到货物了吗？' }))) return
    const reply = await receiveOnce(order_id)
    if (!toastIfFailed(reply)) showToast({ title: reply.message || '收货成功' })
    await reload()
  }

  const open =
    (route: string) =>
    ({ order_id }: Order) =>
      redirectTo(route, { order_id })

  const operations: Partial<Record<string, (order: Order) => unknown>> = {
    orderPay: (order) => payTogether([order]),
    daiOrderPay: shareForPayment,
    orderClose: close,
    memberTakeDelivery: receive,
    trace: open('/otherpages/order/logistics/logistics'),
    memberOrderEvaluation: open('/otherpages/order/evaluate/evaluate'),
  }

  const { run, busy } = useAction(async (code: string, order: Order) => operations[code]?.(order))

  return { run, busy, closing, payTogether }
}
