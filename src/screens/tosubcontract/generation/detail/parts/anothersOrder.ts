import { agentDetail } from '@/features/orders/contract'
import { enabledRefund, express, type DetailKind } from '@/features/orders/detail/detailKinds'
import { useAgentPay } from './useAgentPay'

/** An order that its buyer has handed to somebody else for payment. */
export const anothersOrder: DetailKind = {
  ...express,
  clerk: false,
  foreign: {
    endpoint: agentDetail,
    buttons: [{ action: 'orderPay', title: '立即支付' }],
    useOperations: useAgentPay,
  },
  refund(order, line) {
    const { apply, view } = enabledRefund(order, line)
    return { apply: apply && order.promotion_type !== 'blindbox', view }
  },
}
