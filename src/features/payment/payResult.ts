import { leftOpen } from '@/features/member/leftOpen'
import type { Screen } from '@/platform/screens'
import { leaveTo, redirectTo } from '@/services/navigation'

/** The payments whose results the user has still to see, and the screens where he began them. */
const untold = leftOpen('untoldPayments', { out_trade_no: '', screen: '' })

export const tellLater = (out_trade_no: string, { keeps }: Screen) =>
  untold.put({ out_trade_no, screen: keeps }, ({ screen }) => screen === keeps)

export const untoldOn = ({ keeps }: Screen) =>
  untold.own().find(({ screen }) => screen === keeps)?.out_trade_no

/** Shows how a payment went: in the place of the current screen, or above it. */
export function openPayResult(out_trade_no: string, { above = false } = {}) {
  untold.change((all) => all.filter((other) => other.out_trade_no !== out_trade_no))
  ;(above ? redirectTo : leaveTo)('/otherpages/pay/result/result', { code: out_trade_no })
}
