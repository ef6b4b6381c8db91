import { identifyMember } from '@/features/member/memberRecord'
import { isPaid, payInfo } from '@/features/payment/contract'
import { showModal } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { inquire } from '@/services/request'
import type { SentOrder, useSentOrder } from './useSentOrder'

/** Tells the member once of his last order, which another checkout has sent, also in another tab or before another login. */
export function useLastOrder({ sent, last }: Pick<ReturnType<typeof useSentOrder>, 'sent' | 'last'>) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  /** The member may be about to hear of his last order. */
  const hasLast = () => last.get() !== undefined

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
  async function check(find = last.findOut) {
    // Only of his own does he hear.
    if (last.isPossible()) await identifyMember()
    const hadLast = hasLast() && !last.isLeftToHim()
    const order = await find()
    // The app may have been closed before it could say so.
    if (order === 'nothing' && hadLast) return tellOfNone()
    if (typeof order !== 'object') return order === 'nothing'
    const { hasToPay, answer } = order
    const due = hasToPay && answer ? await inquire(payInfo, { out_trade_no: answer }) : undefined
    // Otherwise he has just been told, here or in another tab, or it isn't his.
    const isNews = isOnTop(screen) && last.get()?.screen === order.screen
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
    if (isSubmitted || !isOnTop(screen) || !hasLast()) return 'silent'
    if (order === 'nothing') last.forget()
    return order
  }
  // In another tab he wouldn't see it.
  if (!sent.value) whenInForeground(() => void check(look))

  return {
    hasLast,
    checkLastOrder() {
      isSubmitted = true
      return check()
    },
  }
}
