import { onScopeDispose, shallowRef } from 'vue'
import { findMember } from '@/features/member/memberRecord'
import { useDoubt } from '@/features/member/useDoubt'
import { isPaid, payInfo } from '@/features/payment/contract'
import { mayServeAnother } from '@/features/served/servedCustomer'
import { showModal, showToast } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { readAs } from '@/platform/json'
import { isOnTop, onShow, useScreen, useStillHere } from '@/platform/screens'
import type { Reply } from '@/services/endpoint'
import { keptByScreen } from '@/services/kept'
import { redirectTo } from '@/services/navigation'
import { failed, inquire, isRefused } from '@/services/request'
import { isOwn, loginTime } from '@/services/session'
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
async function findOrder(order: SentOrder): Promise<SentOrder | false | null | undefined> {
  if (order.isMade) return order
  const answer = await findListed(order.listing)
  if (typeof answer === 'string') return { ...order, isMade: true, answer }
  // The shop may have made it for the customer whom a salesman has got on another phone.
  return answer === false && (await mayServeAnother(order.time)) ? null : answer
}

/**
 * The one order of a checkout, however often the customer has to try. It stays with its screen, as the browser may have to load
 * the checkout anew, because he has paid in another app. Other checkouts, also in other tabs and after another login, only know
 * the member's `last` order, of which they tell him once.
 */
export function useSentOrder() {
  const checkout = useScreen()
  const { keeps: screen } = checkout
  const ifStillHere = useStillHere(checkout)
  const last = useDoubt(
    { kind: 'order', about: noSentOrder, ask: findOrder },
    { name: '订单', records: ({ listing }) => listing.shownAt, looks: () => hold(undefined) },
  )
  /** The member may be about to hear of his last order. */
  const hasLast = () => last.get() !== undefined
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
    if (order) learn(order)
    if (order !== false) return
    hold(undefined)
    showToast({ title: '订单未提交成功，请重新提交' })
  }

  // Nobody else can find out what became of it.
  onShow(() => {
    if (sent.value?.isMade === false && !isOwn(login)) sent.value = undefined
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
    else if (!sent.value) failed(reply)
    else if (isRefused(reply)) {
      hold(undefined)
      // He only hears of it in his own login.
      if (login === loginTime()) return reply
    } else if (login === loginTime()) await findOut()
    return undefined
  }

  async function tellOf({ hasToPay, listing }: SentOrder) {
    const wantsToSee = await showModal({
      title: '上一笔订单已提交，本次尚未提交',
      content: `${hasToPay ? '上一笔订单如未付款，请到订单中支付。' : ''}如仍需要本次订单，请${isSubmitted ? '重新' : ''}提交。`,
      cancelText: '知道了',
      confirmText: '查看订单',
    })
    if (wantsToSee) ifStillHere(() => redirectTo(listing.shownAt))
  }

  /** Resolves with whether he goes on. */
  const tellOfNone = () =>
    showModal({
      title: '上一笔订单未提交成功',
      content: `您上次提交的订单没有生成，${isSubmitted ? '现在继续提交本次订单' : '如仍需要，请重新下单'}。`,
      showCancel: false,
      confirmText: isSubmitted ? '继续提交' : '知道了',
    })

  /**
   * Whether another order may be made. If not, the customer is told why: he would else buy the same again, of which he may not
   * have heard yet.
   */
  async function isFree(find = last.findOut) {
    // Only of his own does he hear.
    if (last.isPossible()) await findMember()
    const hadLast = hasLast() && !last.isLeftToHim()
    const order = await find()
    // The app may have been closed before it could say so.
    if (order === false && hadLast) return tellOfNone()
    if (!order) return order === false
    const { hasToPay, answer } = order
    const due = hasToPay && answer ? await inquire(payInfo, { out_trade_no: answer }) : undefined
    // Otherwise he has just been told, here or in another tab, or it isn't his.
    const isNews = isOnTop(checkout) && last.get()?.screen === order.screen
    if (isNews) last.forget()
    // Who has paid it since, such as from his orders, knows of it. What can't be paid any more is closed.
    if (due && (due.code < 0 ? due.answered : !due.data || isPaid(due.data))) return true
    if (isNews) void tellOf(order)
    return false
  }

  /** Who submits an order hears of his last one by that. */
  let isSubmitted = false
  /** For who opens the checkout. Who leaves it before the shop has answered hears of his last order in the next one. */
  async function look() {
    const order = await last.look()
    // Another checkout may have told him meanwhile.
    if (isSubmitted || !isOnTop(checkout) || !hasLast()) return undefined
    if (order === false) last.forget()
    return order
  }
  // In another tab he wouldn't see it.
  if (!sent.value) whenInForeground(() => void isFree(look))

  return {
    sent,
    hasLast,
    send,
    findOut,
    isFree() {
      isSubmitted = true
      return isFree()
    },
  }
}
