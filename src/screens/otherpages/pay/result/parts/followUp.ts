import { detailRoute } from '@/features/orders/orderRules'
import type { PayInfo } from '@/features/payment/contract'
import { parseAddress } from '@/platform/screens'
import { ownRoute } from '@/services/navigation'

const others: Partial<Record<string, { text: string; route: string }>> = {
  recharge: { text: '充值记录', route: '/otherpages/recharge/order_list/order_list' },
  membercard: { text: '客户卡', route: '/otherpages/member/card/card' },
  presale: { text: '查看订单', route: '/promotionpages/presale/order_list/order_list' },
}

/** Screens of their own, by their addresses without parameters. */
const places: Partial<Record<string, string>> = {
  '/otherpages/blindBox/my_prize/my_prize': '我的奖品',
  '/promotionpages/pintuan/my_spell/my_spell': '我的拼单',
  '/promotionpages/rebate/rebate/my_rebate': '我的拼团',
}

type Paid = Pick<PayInfo, 'order_type' | 'order_id' | 'out_trade_no'>

function orderRoute(source: string, payment: Paid) {
  const { order_id, out_trade_no } = payment
  if (source === 'pointexchange') {
    return `/copyPage/order/detail_point/detail_point?out_trade_no=${out_trade_no}`
  }
  // Several orders can be paid together.
  return order_id ? `${detailRoute(payment)}?order_id=${order_id}` : '/pages/order/list/list'
}

/** Where a payment leads, by what it was for. */
export function followUp(source: string, payment: Paid) {
  const route = ownRoute(source)
  const text = (route && places[parseAddress(route).path]) ?? '查看订单'
  return others[source] ?? { text, route: route ?? orderRoute(source, payment) }
}
