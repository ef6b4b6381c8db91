import { showModal, showToast } from '@/platform/dialogs'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { cancelRefund, type RefundRecord } from './contract'

interface Host {
  /** A refund was withdrawn. */
  withdrawn: () => unknown
  /** The customer wants to tell how he sends the goods back. */
  enterDelivery: (refund: RefundRecord) => unknown
}

/** What customers do with their refunds. `run` takes the code of one of the shop's actions; any other does nothing. */
export function useRefundOperations({ withdrawn, enterDelivery }: Host) {
  async function withdraw({ order_goods_id }: RefundRecord) {
    if (!(await showModal({ title: '提示', content: '您确定要撤销退款申请吗？' }))) return
    if (refused(await request(cancelRefund, { order_goods_id }))) return
    showToast({ title: '撤销成功' })
    await withdrawn()
  }

  const operations: Partial<Record<string, (refund: RefundRecord) => unknown>> = {
    orderRefundCancel: withdraw,
    orderRefundDelivery: enterDelivery,
    orderRefundAsk: ({ order_goods_id }) => redirectTo('/otherpages/order/refund/refund', { order_goods_id }),
  }

  return useAction(async (event: string, refund: RefundRecord) => operations[event]?.(refund))
}
