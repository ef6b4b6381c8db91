import { hideLoading, showModal, showToast } from '@/platform/dialogs'
import { doubtfulPayments, isAlreadyPaid, isInDoubt, type Try } from './paymentsUnderWay'

/**
 * Asks the user whether to close an order. Money that arrives afterwards would be lost, so the question warns of payments in
 * doubt. If the order gets paid while the question is open, the answer counts as "no".
 */
export async function askToClose(subjects: readonly string[], question: string) {
  const doubtful = doubtfulPayments(subjects)
  const isAgreed = await showModal({
    title: '提示',
    content: doubtful.length ? `该订单有一笔支付尚未确认，如已付款请勿关闭。${question}` : question,
  })
  const isPaidMeanwhile = doubtful.some(({ out_trade_no }) => isAlreadyPaid(out_trade_no))
  if (isAgreed && isPaidMeanwhile) showToast({ title: '该订单已付款' })
  return isAgreed && !isPaidMeanwhile
}

/** If the money may have been taken already, asks the user whether to pay again. Otherwise resolves with true at once. */
export async function askToPayAgain(subjects: readonly string[], next?: Try) {
  if (!isInDoubt(subjects, next)) return true
  // The loading cover might hide the question.
  hideLoading()
  return showModal({
    title: '提示',
    content: '您已发起过一次付款，结果尚未确认。如已付款，请勿重复支付。仍要继续支付吗？',
    cancelText: '暂不支付',
    confirmText: '继续支付',
  })
}
