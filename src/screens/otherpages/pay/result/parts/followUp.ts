import { detailRoute } from '@/features/orders/orderRules'
import { ordersAddress } from '@/features/orders/ordersAddress'
import type { PayInfo } from '@/features/payment/contract'
import { formatAddress, parseAddress } from '@/platform/screens'
import { ownRoute } from '@/services/navigation'

const others: Partial<Record<string, { text: string; route: string }>> = {
  recharge: { text: '充值记录', route: '/otherpages/recharge/order_list/order_list' },
  membercard: { text: '客户卡', route: '/otherpages/member/card/card' },
  presale: { text: '查看订单', route: '/promotionpages/presale/order_list/order_list' },
}

/** Screens of their own, by their addresses without parameters, and those that lead there before anything is paid. */
const places: Partial<Record<string, { text: string; unpaid: { text: string; path: string } }>> = {
  '/otherpages/blindBox/my_prize/my_prize': {
    text: '我的奖品',
    unpaid: { text: '返回盲盒', path: '/otherpages/blindBox/index/index' },
  },
}

type Paid = Pick<PayInfo, 'order_type' | 'order_id' | 'out_trade_no'>

function orderRoute(source: string, payment: Paid) {
  const { order_id, out_trade_no } = payment
  if (source === 'pointexchange') {
    return `/copyPage/order/detail_point/detail_point?out_trade_no=${out_trade_no}`
  }
  // Several orders can be paid together.
  return order_id ? `${detailRoute(payment)}?order_id=${order_id}` : ordersAddress()
}

/** Where a payment leads, by what it was for, and whether it has failed. */
export function followUp(source: string, payment: Paid, hasFailed: boolean) {
  const route = ownRoute(source)
  if (!route) return others[source] ?? { text: '查看订单', route: orderRoute(source, payment) }
  const { path, query } = parseAddress(route)
  const place = places[path]
  if (place && hasFailed) {
    return { text: place.unpaid.text, route: formatAddress({ path: place.unpaid.path, query }) }
  }
  return { text: place?.text ?? '查看订单', route }
}
