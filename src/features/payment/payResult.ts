import { leaveTo, redirectTo } from '@/services/navigation'

/** Shows how a payment went: in the place of the current screen, or above it. */
export const openPayResult = (out_trade_no: string, { above = false } = {}) =>
  (above ? redirectTo : leaveTo)('/otherpages/pay/result/result', { code: out_trade_no })
