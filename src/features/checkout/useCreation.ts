import { computed, onScopeDispose, shallowRef } from 'vue'
import { showModal } from '@/platform/dialogs'
import { newestOnly } from '@/platform/newest'
import { useScreen, useStillHere } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { loginTime } from '@/services/session'
import { useLoad } from '@/ui/states/useLoad'
import type { OrderEndpoints, OrderSubmission } from './contract'
import { findOrder, noLastOrder, tradeNumberIn, useLastOrder, type LastOrder } from './lastOrder'

/**
 * Creates the one order of a checkout, however often the customer has to try. After a lost answer, or a reload of the app
 * before it, the shop is asked what became of the order until it tells; then `learned` is called.
 */
export function useCreation({ create: endpoint }: Pick<OrderEndpoints, 'create'>, learned: () => void) {
  const { id: screen } = useScreen()
  const ifStillHere = useStillHere()
  const last = useLastOrder()
  const isLast = () => last.get()?.screen === screen
  const asked = shallowRef(isLast() ? last.get() : undefined)

  /** The trade number of the order that this checkout has created. */
  const out_trade_no = computed(() => asked.value?.out_trade_no ?? '')
  /** The order was asked for, and nobody knows whether it exists. */
  const isUnknown = computed(() => asked.value?.out_trade_no === '')
  /** What is ordered can't be changed any more. */
  const isOrdered = computed(() => asked.value !== undefined)

  function learn(order: LastOrder | false) {
    asked.value = order || undefined
    if (order && isLast()) last.keep(order)
  }

  /** The login in which it was asked for. */
  let login = loginTime()
  const begin = newestOnly()
  onScopeDispose(() => {
    begin()
    // Who has left by himself knows of it.
    if (out_trade_no.value && isLast() && login === loginTime()) last.forget()
  })

  async function find() {
    const isNewest = begin()
    const end = Date.now() + 30_000
    // Another tab may have settled it, and asked for its own order since.
    const order = isLast()
      ? await last.settle(() => isNewest() && Date.now() < end)
      : await findOrder(asked.value ?? noLastOrder)
    if (order || (order === false && isNewest())) learn(order)
    const lost = order === undefined
    return {
      code: lost ? -1 : 0,
      message: '订单还在确认中，请稍后再试',
      timestamp: 0,
      lost,
      answered: !lost,
      data: undefined,
    }
  }
  const outcome = useLoad(find, {
    lazy: true,
    once: true,
    membersOnly: true,
    succeeded: () => !isUnknown.value,
    loaded: learned,
  })

  async function create(sent: OrderSubmission, rest: Pick<LastOrder, 'hasToPay' | 'route' | 'list'>) {
    begin()
    login = loginTime()
    const order = { ...noLastOrder, ...rest, screen, path: endpoint.path }
    // It isn't sent while one from another tab is in doubt.
    function send() {
      asked.value = order
      return request(endpoint, { ...sent, order_key: screen })
    }
    const reply = await last.send(order, send, ({ code, answered }) => code < 0 && answered)
    const tradeNo = reply.code >= 0 ? tradeNumberIn(reply.data) : ''
    if (tradeNo) learn({ ...order, out_trade_no: tradeNo })
    else if (reply.code < 0 && reply.answered) learn(false)
    // It goes on while the customer is told. He only hears of it in his own login.
    else if (isUnknown.value && login === loginTime()) await Promise.race([outcome.load(), wait(10_000)])
    return reply
  }

  /** After some minutes the customer may look for an order himself of which the shop doesn't tell. */
  async function tellUnknown() {
    if (await last.tell()) learn(false)
  }

  /** Tells of an order from another checkout that the customer may not have heard of. He would else buy the same again. */
  async function tellLast(order: LastOrder) {
    if (order.isTold || last.get()?.isTold) return
    last.keep({ ...order, isTold: true })
    const wantsToSee = await showModal({
      title: '上一笔订单已提交',
      content: `您刚才的订单已提交成功${order.hasToPay ? '，如未付款请到订单中支付' : ''}。如需再下一单，请重新提交。`,
      cancelText: '知道了',
      confirmText: '查看订单',
    })
    if (wantsToSee) ifStillHere(() => redirectTo(order.list))
  }

  /** Whether another order may be made. If not, the customer has been told why. */
  async function isFree() {
    const order = await last.findOut()
    if (!order) return order === false
    if (order.isTold) last.forget()
    else void tellLast(order)
    return order.isTold
  }

  async function lookForLast() {
    const order = await last.look()
    if (order) void tellLast(order)
  }
  if (!asked.value) void lookForLast()

  return {
    asked,
    out_trade_no,
    isUnknown,
    isOrdered,
    outcome,
    create,
    tellUnknown,
    isFree,
    /** There is an order from another checkout that the customer may not have heard of. */
    hasLast: () => last.get() !== undefined,
  }
}
