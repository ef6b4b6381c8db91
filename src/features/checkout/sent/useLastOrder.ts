import { identifyMember } from '@/features/member/memberRecord'
import { isPaid, payInfo } from '@/features/payment/contract'
import { showModal } from '@/platform/dialogs'
import { whenInForeground } from '@/platform/foreground'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { inquire } from '@/services/request'
import type { SentOrder, useSentOrder } from './useSentOrder'

/** Tells a member once about the last order of a different checkout, even one in a different tab or an earlier login. */
export function useLastOrder({ sent, last }: Pick<ReturnType<typeof useSentOrder>, 'sent' | 'last'>) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  /** The member may still have to hear about the last order. */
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

  /** Resolves with whether the customer goes on with the present order. */
  const tellOfNone = () =>
    showModal({
      title: '上一笔订单未提交成功',
      content: `您上次提交的订单没有生成，${isSubmitted ? '现在继续提交本次订单' : '如仍需要，请重新下单'}。`,
      showCancel: false,
      confirmText: isSubmitted ? '继续提交' : '知道了',
    })

  /**
   * Whether a new order may be made. If not, the customer is told why. Without this, a customer who hasn't heard that the last
   * order exists might buy the same again.
   */
  async function check(find = last.findOut) {
    // After a login, only the shop knows whether the last order is this member's.
    if (last.isPossible()) await identifyMember()
    const hadLast = hasLast() && !last.isLeftToUser()
    const order = await find()
    // The app may have been closed before it could say that the last order was never made.
    if (order === 'nothing' && hadLast) return tellOfNone()
    if (typeof order !== 'object') return order === 'nothing'
    const { hasToPay, answer } = order
    const due = hasToPay && answer ? await inquire(payInfo, { out_trade_no: answer }) : undefined
    // It isn't news if the customer has just read it, here or in another tab, or if the order is a different member's.
    const isNews = isOnTop(screen) && last.get()?.screen === order.screen
    if (isNews) last.forget()
    // No message is needed if the customer has paid the order since, or if it is closed and can't be paid any more.
    if (due && (due.code < 0 ? due.answered : !due.data || isPaid(due.data))) return true
    if (isNews) void tellOf(order)
    return false
  }

  /** The customer has submitted an order here. `checkLastOrder` then tells about the last one, and `look` no longer does. */
  let isSubmitted = false
  /** Runs when the checkout opens. A customer who leaves before the shop answers hears about the order in the next checkout. */
  async function look() {
    const order = await last.look()
    // A different checkout may have told the customer meanwhile.
    if (isSubmitted || !isOnTop(screen) || !hasLast()) return 'silent'
    if (order === 'nothing') last.forget()
    return order
  }
  // The customer wouldn't see the message in a tab in the background.
  if (!sent.value) whenInForeground(() => void check(look))

  return {
    hasLast,
    checkLastOrder() {
      isSubmitted = true
      return check()
    },
  }
}
