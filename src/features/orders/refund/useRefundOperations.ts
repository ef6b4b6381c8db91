import { showModal, showToast } from '@/platform/dialogs'
import { redirectTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { cancelRefund, refundDetail, type RefundRecord } from './contract'

interface Host {
  /** Loads again what the screen shows. */
  reload: () => Promise<void>
  /** A refund was withdrawn. */
  withdrawn?: () => unknown
  /** The customer wants to enter how the goods are sent back. */
  enterDelivery: (refund: RefundRecord) => unknown
}

/** What customers do with their refunds. `run` takes the code of one of the shop's actions; any other does nothing. */
export function useRefundOperations({ reload, withdrawn, enterDelivery }: Host) {
  const cancelOnce = sendOnce((order_goods_id: number) => request(cancelRefund, { order_goods_id }), {
    ask: (order_goods_id) => request(refundDetail, { order_goods_id }),
    isDone: ({ refund_status }: RefundRecord) => refund_status === -1,
  })

  async function withdraw({ order_goods_id }: RefundRecord) {
    const isSure = await showModal({
      title: '提示',
      content: '您确定要撤销退款申请吗？',
      cancelText: '暂不撤销',
      confirmText: '确定撤销',
    })
    if (!isSure) return
    if (!toastIfFailed(await cancelOnce(order_goods_id))) {
      showToast({ title: '撤销成功' })
      withdrawn?.()
    }
    // Even after a refusal, because the shop may have dealt with the refund meanwhile.
    await reload()
  }

  const operations: Partial<Record<string, (refund: RefundRecord) => unknown>> = {
    orderRefundCancel: withdraw,
    orderRefundDelivery: enterDelivery,
    orderRefundAsk: ({ order_goods_id }) => redirectTo('/otherpages/order/refund/refund', { order_goods_id }),
  }

  return useAction(async (event: string, refund: RefundRecord) => operations[event]?.(refund))
}
