import { payInfo } from '@/features/payment/contract'
import { confirmedPayments } from '@/features/payment/payResult'
import { usePayment } from '@/features/payment/usePayment'
import { createCardOrder } from '@/features/member/levels/contract'
import { refused, request } from '@/services/request'
import { currentLogin } from '@/services/session'

interface Choice {
  level_id: number
  period_unit: string
  price: string
}

/** The last order. It outlives the screen, which a cancelled payment closes. */
let last: { choice: string; out_trade_no: string } | undefined

/** Lets a customer pay for a card. */
export function useCardPurchase() {
  const payment = usePayment()

  const buy = ({ level_id, period_unit, price }: Choice) =>
    payment.open({
      paySource: 'membercard',
      payMoney: price,
      async confirm() {
        const choice = [currentLogin(), level_id, period_unit, price].join()
        if (last?.choice === choice && !confirmedPayments.has(last.out_trade_no)) {
          const info = await request(payInfo, { out_trade_no: last.out_trade_no })
          // It may be paid already, or be waiting for it: another order could make the customer pay twice.
          if (info.lost) return void refused(info)
          if (info.data?.pay_status === 0) return last.out_trade_no
        }
        const reply = await request(createCardOrder, { level_id, period_unit })
        if (refused(reply, reply.code !== 0)) return undefined
        const { out_trade_no } = reply.data
        last = { choice, out_trade_no }
        return out_trade_no
      },
    })

  return { buy }
}
