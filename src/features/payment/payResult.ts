import { reactive } from 'vue'
import { redirectTo } from '@/services/navigation'

/** Shows how a payment went: in the place of the current screen, or above it. */
export const openPayResult = (out_trade_no: string, { above = false } = {}) =>
  redirectTo('/otherpages/pay/result/result', { code: out_trade_no }, above ? undefined : 'redirectTo')

/** Payments that the provider has confirmed to the phone. The shop may hear of them a few seconds later. */
export const confirmedPayments = reactive(new Set<string>())

/** Payments that were left to a mini program, which doesn't tell how they went. The shop may hear of them as late. */
export const launchedPayments = new Set<string>()
