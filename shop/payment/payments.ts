import { randomInt } from 'node:crypto'
import type { PayInfo } from '../../src/features/payment/contract.ts'
import { Refusal } from '../refusal.ts'

type Purpose = Pick<PayInfo, 'pay_money' | 'pay_body'> & Partial<Pick<PayInfo, 'order_type' | 'order_id'>>

interface Payment {
  info: Purpose & Pick<PayInfo, 'out_trade_no' | 'pay_status'>
  paid: () => void
  /** The trade numbers that are paid together by it. */
  parts: string[]
}

/**
 * The money that customers owe. Whoever sells something opens a payment, gives its trade number to the app, and hears
 * once when it is paid.
 */
export function createPayments() {
  const payments = new Map<string, Payment>()

  /** What is paid or closed can't be paid together with others any more. */
  function leaveOthers(tradeNo: string) {
    for (const [other, { info, parts }] of payments) {
      if (info.pay_status !== 2 && parts.includes(tradeNo)) payments.delete(other)
    }
  }

  /** Takes the money. A second time does nothing. Returns false for a payment that was closed. */
  function settle(tradeNo = '') {
    const payment = payments.get(tradeNo)
    if (!payment) return false
    if (payment.info.pay_status !== 2) {
      payment.info.pay_status = 2
      leaveOthers(tradeNo)
      payment.paid()
    }
    return true
  }

  function open(purpose: Purpose, paid: () => void, parts: string[] = []) {
    // Whoever knows it may pay, so nobody must be able to guess it.
    const out_trade_no = `${Date.now()}${String(randomInt(1e12)).padStart(12, '0')}`
    payments.set(out_trade_no, { info: { ...purpose, out_trade_no, pay_status: 0 }, paid, parts })
    if (!Number(purpose.pay_money)) settle(out_trade_no)
    return out_trade_no
  }

  return {
    settle,
    infoOf(tradeNo = '') {
      const payment = payments.get(tradeNo)
      if (!payment) throw new Refusal('支付单不存在或已关闭')
      return payment.info
    },
    /** Returns the trade number. Where there is nothing to pay, it is paid at once. */
    open: (purpose: Purpose, paid: () => void) => open(purpose, paid),
    /**
     * Pays what other payments ask for, all at once. This ends as soon as one of them is paid or closed by itself. `paid`
     * is called when the money came this way.
     */
    openTogether(purpose: Purpose, parts: string[], paid?: () => void) {
      const settleParts = () => {
        paid?.()
        parts.forEach(settle)
      }
      return open(purpose, settleParts, parts)
    },
    /** Nobody can pay it any more. */
    close(tradeNo: string) {
      payments.delete(tradeNo)
      leaveOthers(tradeNo)
    },
  }
}
