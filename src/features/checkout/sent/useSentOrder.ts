import { onScopeDispose, shallowRef } from 'vue'
import type { Unfound } from '@/features/member/doubts'
import { useDoubt } from '@/features/member/useDoubt'
import { customerMayHaveChanged } from '@/features/served/servedCustomer'
import { showToast } from '@/platform/dialogs'
import { readAs } from '@/platform/json'
import { onShow, useScreen } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { keptByScreen } from '@/services/kept'
import { isRefused, toastIfFailed } from '@/services/request'
import { isOwnLogin, loginTime } from '@/services/session'
import { findListed, noListing } from './listing'

/** An order that was sent to the shop. */
export type SentOrder = typeof noSentOrder
export const noSentOrder = {
  /** The checkout that it comes from. */
  screen: '',
  /** The shop has the order. Until that is known, the order is in doubt. */
  isMade: false,
  /** The shop's answer: the trade number, or for a prize the order's id. Empty if the order was found in a list without it. */
  answer: '',
  /** There is something to pay in the app. */
  hasToPay: false,
  /** The shop's code for how the order is paid outside of the app; 0 if it isn't. */
  settledAs: 0,
  listing: noListing,
  /** When it was sent, in milliseconds. */
  time: 0,
}

/** Finds out whether there is such an order. */
async function findOrder(order: SentOrder): Promise<SentOrder | Unfound> {
  if (order.isMade) return order
  const found = await findListed(order.listing)
  if (typeof found === 'object') return { ...order, ...found, isMade: true }
  // If a salesman has switched customers on another phone, the order may belong to the new customer, whose orders weren't
  // searched.
  return found === 'nothing' && (await customerMayHaveChanged(order.time)) ? 'untellable' : found
}

/**
 * The one order of a checkout, however often the customer retries. It is stored with the screen, as the browser may reload the
 * checkout after a payment in another app. Other checkouts see it as the member's `last` order.
 */
export function useSentOrder() {
  const { keeps: screen } = useScreen()
  const last = useDoubt(
    { kind: 'order', about: noSentOrder, ask: findOrder },
    { name: '订单', records: ({ listing }) => listing.shownAt, looks: () => hold(undefined) },
  )
  const isLast = () => last.get()?.screen === screen

  const kept = keptByScreen('sent', noSentOrder, 'member')
  /** The order that this checkout has sent. From then on, the customer can't change anything in it. */
  const sent = shallowRef(kept.get())
  const login = loginTime()

  function hold(order: SentOrder | undefined) {
    sent.value = order
    if (order) kept.set(order)
    else kept.remove()
  }

  function learn(order: SentOrder) {
    hold(order)
    if (isLast()) last.keep(order)
  }

  onScopeDispose(() => {
    // A customer who leaves the screen knows of the order. If the login has ended instead, the order stays remembered.
    if (sent.value?.isMade && login === loginTime() && isLast()) last.forget()
  })

  /** Finds out from the shop whether the order exists after all. If not, the customer is told. */
  async function findOut() {
    const order = await last.findOut(sent.value)
    if (typeof order === 'object') learn(order)
    if (order !== 'nothing') return
    hold(undefined)
    showToast({ title: '订单未提交成功，请重新提交' })
  }

  // Only the member who has sent an order can find out what became of it.
  onShow(() => {
    if (sent.value?.isMade === false && !isOwnLogin(login)) sent.value = undefined
  })

  /** Sends the order, unless another tab was faster. Resolves with the shop's refusal, if there is one. */
  async function send(
    order: Pick<SentOrder, 'listing' | 'hasToPay' | 'settledAs'>,
    create: () => Promise<Reply>,
  ) {
    const begun = { ...noSentOrder, ...order, screen, time: Date.now() }
    function ask() {
      hold(begun)
      return create()
    }
    const reply = await last.send(begun, ask)
    const answer = reply.code >= 0 ? readAs(reply.data, '') : ''
    if (answer) learn({ ...begun, isMade: true, answer })
    else if (!sent.value) toastIfFailed(reply)
    else if (isRefused(reply)) {
      hold(undefined)
      // The refusal is only shown in the login that has sent the order.
      if (login === loginTime()) return reply
    } else if (login === loginTime()) await findOut()
    return undefined
  }

  return { sent, last, send, findOut }
}
