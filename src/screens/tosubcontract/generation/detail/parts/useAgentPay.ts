import { agentDetail, agentPay, type Order } from '@/features/orders/contract'
import { areDue } from '@/features/orders/paidOrders'
import { orderName } from '@/features/payment/paymentsUnderWay'
import { tradeNumberFor } from '@/features/payment/tradeNumber'
import { usePayment } from '@/features/payment/usePayment'
import { askWechatIds, knowsWechat } from '@/features/wallet/payout/linkWechat'
import { showToast } from '@/platform/dialogs'
import { request, toastIfFailed } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { loadAnew, type Load } from '@/ui/states/useLoad'

/** Pays the order of somebody else. The shop takes that money only from a known WeChat account. */
export function useAgentPay(order: Load<Order>) {
  const payment = usePayment()

  const { run, busy } = useAction(async (_action: string, due: Order) => {
    const { order_id, pay_money } = due
    if (!knowsWechat()) return showToast({ title: '此处无法支付，请在手机客户端中打开' })
    const subjects = [orderName(due)]
    async function create() {
      const payer = await askWechatIds()
      if (!payer || toastIfFailed(payer)) return undefined
      const { openid } = payer.data
      const reply = await request(agentPay, { order_ids: String(order_id), openid })
      return toastIfFailed(reply) ? undefined : reply.data
    }
    await payment.open({
      // The order isn't among the payer's own.
      paySource: `/tosubcontract/generation/detail/detail?order_id=${order_id}`,
      payMoney: pay_money,
      subjects,
      exists: true,
      confirm: () =>
        tradeNumberFor(subjects, pay_money, create, { isDue: (last) => areDue([due], last, agentDetail) }),
    })
    // The order may have been paid or closed meanwhile.
    await loadAnew(order)
  })

  return { run, busy }
}
