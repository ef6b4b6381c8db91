import type { PayInfo } from '@/features/payment/contract'

/** The screens of an order by its delivery. */
const orderRoutes: Partial<Record<number, string>> = {
  2: '/copyPage/order/detail_pickup/detail_pickup',
  3: '/copyPage/order/detail_local_delivery/detail_local_delivery',
  4: '/copyPage/order/detail_virtual/detail_virtual',
}
const usualOrderRoute = '/copyPage/order/detail/detail'

const others: Partial<Record<string, { text: string; route: string }>> = {
  recharge: { text: '充值记录', route: '/otherpages/recharge/order_list/order_list' },
  membercard: { text: '客户卡', route: '/otherpages/member/card/card' },
  presale: { text: '查看订单', route: '/promotionpages/presale/order_list/order_list' },
}

/** Where a payment leads, by what it was for. */
export const followUp = (
  source: string,
  { order_type, order_id }: Pick<PayInfo, 'order_type' | 'order_id'>,
) =>
  others[source] ?? {
    text: '查看订单',
    // Several orders can be paid together.
    route: order_id
      ? `${orderRoutes[order_type] ?? usualOrderRoute}?order_id=${order_id}`
      : '/pages/order/list/list',
  }
