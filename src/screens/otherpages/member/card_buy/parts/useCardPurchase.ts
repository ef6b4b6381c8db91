import { isBeingConfirmed } from '@/features/payment/paymentsUnderWay'
import { tradeNumberFor } from '@/features/payment/tradeNumber'
import { usePayment } from '@/features/payment/usePayment'
import { createCardOrder } from '@/features/member/levels/contract'
import { request, toastIfFailed } from '@/services/request'

interface Choice {
  level_id: number
  period_unit: string
  price: string
}

/** Lets a customer pay for a card. */
export function useCardPurchase() {
  const payment = usePayment()

  const buy = ({ level_id, period_unit, price }: Choice) => {
    // Each card replaces the one before, so nobody pays for two at a time.
    const subjects = ['membercard', `membercard/${level_id}/${period_unit}`]
    return payment.open({
      paySource: 'membercard',
      payMoney: price,
      subjects,
      confirm: () =>
        tradeNumberFor(subjects, price, async () => {
          const reply = await request(createCardOrder, { level_id, period_unit })
          return toastIfFailed(reply) ? undefined : reply.data.out_trade_no
        }),
    })
  }

  return { buy, isConfirming: () => isBeingConfirmed('membercard') }
}
