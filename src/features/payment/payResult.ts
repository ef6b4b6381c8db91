import { leftOpen } from '@/features/member/leftOpen'
import { hideLoading, showLoading } from '@/platform/dialogs'
import type { Screen } from '@/platform/screens'
import { isHalfDayOld } from '@/platform/storage'
import { leaveTo, redirectTo } from '@/services/navigation'
import { inquire } from '@/services/request'
import { isPaid, payInfo } from './contract'

/** Payments whose result the user hasn't read. `screen` is where the payment began, or empty once the result has opened. */
const unreadResults = leftOpen('untoldPayments', { out_trade_no: '', screen: '', subject: '' })

export const showResultLater = (tradeNo: string, { keeps }: Screen, subjects: readonly string[] = []) =>
  unreadResults.put(
    { out_trade_no: tradeNo, screen: keeps, subject: subjects.join() },
    (other) => other.screen === keeps || other.out_trade_no === tradeNo,
  )

export const unreadResultOn = ({ keeps }: Screen) =>
  unreadResults.own().find(({ screen }) => screen === keeps)?.out_trade_no

/** Finds a recent payment for exactly these subjects that may be paid and whose result the user hasn't read. */
export async function findUnreadPayment(subjects: readonly string[] = []) {
  await unreadResults.find()
  const last = unreadResults
    .own()
    .filter((other) => other.subject && other.subject === subjects.join() && !isHalfDayOld(other))
    .pop()
  if (!last) return undefined
  const { out_trade_no } = last
  showLoading({ title: '加载中', mask: true })
  const reply = await inquire(payInfo, { out_trade_no }).finally(hideLoading)
  // If the shop hasn't answered, the payment may be paid. The result screen then asks again.
  const isUnpaid = reply.data ? !isPaid(reply.data) : reply.answered
  return isUnpaid ? undefined : out_trade_no
}

export const markResultRead = (tradeNo: string) =>
  unreadResults.change((all) => all.filter((other) => other.out_trade_no !== tradeNo))

/** Shows how a payment went, in the place of the current screen or above it. */
export function openPayResult(tradeNo: string, { above = false } = {}) {
  unreadResults.change((all) =>
    all.map((other) => (other.out_trade_no === tradeNo ? { ...other, screen: '' } : other)),
  )
  ;(above ? redirectTo : leaveTo)('/otherpages/pay/result/result', { code: tradeNo })
}
