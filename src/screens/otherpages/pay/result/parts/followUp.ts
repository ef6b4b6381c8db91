import { detailRoute } from '@/features/orders/orderRules'
import type { PayInfo } from '@/features/payment/contract'
import { ownRoute } from '@/services/navigation'

const others: Partial<Record<string, { text: string; route: string }>> = {
  recharge: { text: '充值记录', route: '/otherpages/recharge/order_list/order_list' },
  membercard: { text: '客户卡', route: '/otherpages/member/card/card' },
  presale: { text: '查看订单', route: '/promotionpages/presale/order_list/order_list' },
}

// Several orders can be paid together.
const orderRoute = (payment: Pick<PayInfo, 'order_type' | 'order_id'>) =>
  payment.order_id ? `${detailRoute(payment)}?order_id=${payment.order_id}` : '/pages/order/list/list'

/** Where a payment leads, by what it was for. */
export const followUp = (source: string, payment: Pick<PayInfo, 'order_type' | 'order_id'>) =>
  others[source] ?? { text: '查看订单', route: ownRoute(source) ?? orderRoute(payment) }
