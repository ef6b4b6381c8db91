import type { PayInfo } from '../../src/features/payment/contract.ts'
import { Refusal } from '../refusal.ts'

type Purpose = Pick<PayInfo, 'pay_money' | 'pay_body'> & Partial<Pick<PayInfo, 'order_type' | 'order_id'>>

interface Payment {
  info: Purpose & Pick<PayInfo, 'out_trade_no' | 'pay_status'>
  paid: () => void
}

/**
 * The money that customers owe. Whoever sells something opens a payment, gives its trade number to the app, and hears
 * once when it is paid.
 */
export function createPayments() {
  const payments = new Map<string, Payment>()
  let count = 0

  /** Takes the money. A second time does nothing. Returns false for a payment that was closed. */
  function settle(tradeNo = '') {
    const payment = payments.get(tradeNo)
    if (!payment) return false
    if (!payment.info.pay_status) {
      payment.info.pay_status = 2
      payment.paid()
    }
    return true
  }

  return {
    settle,
    infoOf(tradeNo = '') {
      const payment = payments.get(tradeNo)
      if (!payment) throw new Refusal('支付单不存在或已关闭')
      return payment.info
    },
    /** Returns the trade number. Where there is nothing to pay, it is paid at once. */
    open(purpose: Purpose, paid: () => void) {
      const out_trade_no = `${Date.now()}${String(++count).padStart(4, '0')}`
      payments.set(out_trade_no, { info: { ...purpose, out_trade_no, pay_status: 0 }, paid })
      if (!Number(purpose.pay_money)) settle(out_trade_no)
      return out_trade_no
    },
    /** Nobody can pay it any more. */
    close: (tradeNo: string) => payments.delete(tradeNo),
  }
}
