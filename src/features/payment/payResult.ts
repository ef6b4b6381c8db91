import { leftOpen } from '@/features/member/leftOpen'
import { formatAddress, type Screen } from '@/platform/screens'
import { leaveTo, redirectTo } from '@/services/navigation'

/** The payments of which the user has still to hear, and the addresses where he began them. */
const untold = leftOpen('untoldPayments', { out_trade_no: '', address: '' })

export function tellLater(out_trade_no: string, screen: Screen) {
  const address = formatAddress(screen)
  untold.put({ out_trade_no, address }, (other) => other.address === address)
}

export const untoldOn = (screen: Screen) =>
  untold.own().find(({ address }) => address === formatAddress(screen))?.out_trade_no

export const wasTold = (out_trade_no: string) =>
  untold.change((all) => all.filter((other) => other.out_trade_no !== out_trade_no))

/** Shows how a payment went: in the place of the current screen, or above it. */
export function openPayResult(out_trade_no: string, { above = false } = {}) {
  wasTold(out_trade_no)
  ;(above ? redirectTo : leaveTo)('/otherpages/pay/result/result', { code: out_trade_no })
}
