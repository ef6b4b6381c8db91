import { hideLoading, showModal } from '@/platform/dialogs'
import { mayBePaid } from './paymentsUnderWay'

/** Asks whether to close what has these trade numbers or other subjects. Money that arrives later would be lost. */
export const askToClose = (subjects: readonly string[], question: string) =>
  showModal({
    title: '提示',
    content: mayBePaid(subjects) ? `该订单有一笔支付尚未确认，如已付款请勿关闭。${question}` : question,
  })

/** Asks whether to pay it although another payment than `again` may do so, too. Without one there is no question. */
export async function askToPayAgain(...[subjects, again]: Parameters<typeof mayBePaid>) {
  if (!mayBePaid(subjects, again)) return true
  // It may cover the question.
  hideLoading()
  return showModal({
    title: '提示',
    content: '您已发起过一次付款，结果尚未确认。如已付款，请勿重复支付。仍要继续支付吗？',
    cancelText: '暂不支付',
    confirmText: '继续支付',
  })
}
