import { redirectTo } from '@/services/navigation'

const route = '/otherpages/pay/result/result'

/** Shows how a payment went, in the place of the current screen. */
export const openPayResult = (out_trade_no: string) => redirectTo(route, { code: out_trade_no }, 'redirectTo')

/** Payments that the provider has confirmed to the phone. The shop may hear of them a few seconds later. */
const confirmed = new Set<string>()

export const isConfirmed = (out_trade_no: string) => confirmed.has(out_trade_no)

/** Shows the result of a payment that the provider has confirmed, above the current screen. */
export function openConfirmedResult(out_trade_no: string) {
  confirmed.add(out_trade_no)
  redirectTo(route, { code: out_trade_no })
}
