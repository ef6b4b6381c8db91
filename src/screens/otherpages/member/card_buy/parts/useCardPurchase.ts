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

/** The trade number of the last order, if it was for the same and is still to be paid. */
async function unpaidOrder(choice: string) {
  if (last?.choice !== choice || confirmedPayments.has(last.out_trade_no)) return undefined
  const { data } = await request(payInfo, { out_trade_no: last.out_trade_no })
  return data?.pay_status === 0 ? last.out_trade_no : undefined
}

/** Lets a customer pay for a card. */
export function useCardPurchase() {
  const payment = usePayment()

  const buy = ({ level_id, period_unit, price }: Choice) =>
    payment.open({
      paySource: 'membercard',
      payMoney: price,
      async confirm() {
        const choice = [currentLogin(), level_id, period_unit, price].join()
        const unpaid = await unpaidOrder(choice)
        if (unpaid) return unpaid
        const reply = await request(createCardOrder, { level_id, period_unit })
        if (refused(reply, reply.code !== 0)) return undefined
        const { out_trade_no } = reply.data
        last = { choice, out_trade_no }
        return out_trade_no
      },
    })

  return { buy }
}
