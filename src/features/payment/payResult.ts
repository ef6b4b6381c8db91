import { redirectTo } from '@/services/navigation'

const route = '/otherpages/pay/result/result'

/** Shows how a payment went, in the place of the current screen. */
export const openPayResult = (out_trade_no: string) => redirectTo(route, { code: out_trade_no }, 'redirectTo')

/** The same above the current screen. */
export const openPayResultAbove = (out_trade_no: string) => redirectTo(route, { code: out_trade_no })
