import { computed } from 'vue'
import { askToClose } from '@/features/payment/paymentQuestions'
import { usePayment } from '@/features/payment/usePayment'
import { showToast } from '@/platform/dialogs'
import { useStillHere } from '@/platform/screens'
import { toCents } from '@/services/money'
import { request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { closePointOrder, pointOrderInfo, type PointOrder } from './pointContract'

/**
 * What customers do with an exchange that isn't paid, in the list and the details. `reload` shows what became of it, even if it
 * was paid or closed elsewhere.
 */
export function usePointOperations(reload: () => Promise<void>) {
  const ifStillHere = useStillHere()
  const payment = usePayment()

  const closeOnce = sendOnce((order_id: number) => request(closePointOrder, { order_id }), {
    ask: (order_id) => request(pointOrderInfo, { order_id }),
    isDone: ({ order_status }: PointOrder) => order_status === -1,
  })
  const { run: orderClose, busy } = useAction(async ({ order_id, out_trade_no }: PointOrder) => {
    if (!(await askToClose([out_trade_no], '确定关闭此次兑换？'))) return
    if (!toastIfFailed(await closeOnce(order_id))) showToast({ title: '关闭成功' })
    await reload()
  })

  /** `money` is what is left to pay, by `point-money`. */
  async function pay({ order_money, price, out_trade_no }: PointOrder, money: string) {
    await payment.open({
      paySource: 'pointexchange',
      // Without `money`, the whole price of the exchange. If less is left to pay, the customer has to confirm that sum next.
      payMoney: money || (toCents(order_money) > 0 ? order_money : price),
      confirm: () => out_trade_no,
    })
    await ifStillHere(reload)
  }

  return { orderClose, pay, busy: computed(() => busy.value || payment.busy.value) }
}
