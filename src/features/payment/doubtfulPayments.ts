import { hideLoading, showModal } from '@/platform/dialogs'
import { mayBePaid } from './paymentsUnderWay'

/**
 * Asks the user whether to close what these subjects name. Money that arrives afterwards would be lost, so the question warns of
 * a payment that may be under way.
 */
export const askToClose = (subjects: readonly string[], question: string) =>
  showModal({
    title: '提示',
    content: mayBePaid(subjects) ? `该订单有一笔支付尚未确认，如已付款请勿关闭。${question}` : question,
  })

/**
 * Asks the user whether to pay although the money may have been taken already, see `mayBePaid`. Resolves with true at once if
 * there is no such doubt.
 */
export async function askToPayAgain(...[subjects, again]: Parameters<typeof mayBePaid>) {
  if (!mayBePaid(subjects, again)) return true
  // The loading cover might hide the question.
  hideLoading()
  return showModal({
    title: '提示',
    content: '您已发起过一次付款，结果尚未确认。如已付款，请勿重复支付。仍要继续支付吗？',
    cancelText: '暂不支付',
    confirmText: '继续支付',
  })
}
