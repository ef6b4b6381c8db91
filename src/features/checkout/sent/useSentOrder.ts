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
  /** The shop has it. Until then, nobody knows whether there is one. */
  isMade: false,
  /** What the shop has answered: the trade number, or of a prize the order's id. Empty when it was only found in a list. */
  answer: '',
  /** Something of it is paid in the app. */
  hasToPay: false,
  /** The type of its settlement, if something is paid outside of the app. */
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
  // The shop may have made it for the customer whom a salesman has got on another phone.
  return found === 'nothing' && (await customerMayHaveChanged(order.time)) ? 'untellable' : found
}

/**
 * The one order of a checkout, however often the customer has to try. It stays with its screen, as the browser may have to load
 * the checkout anew, because he has paid in another app. Other checkouts only know it as the member's `last` one.
 */
export function useSentOrder() {
  const { keeps: screen } = useScreen()
  const last = useDoubt(
    { kind: 'order', about: noSentOrder, ask: findOrder },
    { name: '订单', records: ({ listing }) => listing.shownAt, looks: () => hold(undefined) },
  )
  const isLast = () => last.get()?.screen === screen

  const kept = keptByScreen('sent', noSentOrder, 'member')
  /** What this checkout has sent. From then on nothing of it can be changed. */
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
    // Who has left by himself knows of it.
    if (sent.value?.isMade && login === loginTime() && isLast()) last.forget()
  })

  /** Lets the shop tell whether there is an order after all. If not, the customer is told. */
  async function findOut() {
    const order = await last.findOut(sent.value)
    if (typeof order === 'object') learn(order)
    if (order !== 'nothing') return
    hold(undefined)
    showToast({ title: '订单未提交成功，请重新提交' })
  }

  // Nobody else can find out what became of it.
  onShow(() => {
    if (sent.value?.isMade === false && !isOwnLogin(login)) sent.value = undefined
  })

  /** Sends it, unless another tab was faster. Resolves with the shop's refusal. */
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
      // He only hears of it in his own login.
      if (login === loginTime()) return reply
    } else if (login === loginTime()) await findOut()
    return undefined
  }

  return { sent, last, send, findOut }
}
