import { randomInt } from 'node:crypto'
import type { PayInfo } from '../../src/features/payment/contract.ts'
import { Refusal } from '../refusal.ts'

type Purpose = Pick<PayInfo, 'pay_money' | 'pay_body'> & Partial<Pick<PayInfo, 'order_type' | 'order_id'>>

interface Payment {
  info: Purpose & Pick<PayInfo, 'out_trade_no' | 'pay_status'>
  paid: () => void
  /** The trade numbers that this payment pays together. */
  parts: string[]
}

/**
 * The payments of all customers. Code that sells something opens a payment and gives its trade number to the app.
 * `paid` is called once, when the money has arrived.
 */
export function createPayments() {
  const payments = new Map<string, Payment>()

  /** Closes the unpaid joint payments that include this one, which has just been paid or closed. */
  function leaveOthers(tradeNo: string) {
    for (const [other, { info, parts }] of payments) {
      if (info.pay_status !== 2 && parts.includes(tradeNo)) payments.delete(other)
    }
  }

  /** Takes the money. A second call does nothing. Returns false for a payment that was closed. */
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
    // Anyone who knows the number can pay, so it must be impossible to guess.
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
    /** Returns the trade number. If there is nothing to pay, the payment is settled at once. */
    open: (purpose: Purpose, paid: () => void) => open(purpose, paid),
    /**
     * Opens a payment that pays one or several others. It closes as soon as one of those is paid or closed separately.
     * `paid` is called if the money came this way.
     */
    openTogether(purpose: Purpose, parts: string[], paid?: () => void) {
      const settleParts = () => {
        paid?.()
        parts.forEach(settle)
      }
      return open(purpose, settleParts, parts)
    },
    /** After this, nobody can pay it. */
    close(tradeNo: string) {
      payments.delete(tradeNo)
      leaveOthers(tradeNo)
    },
  }
}
