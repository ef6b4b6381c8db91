import { orderListLink } from '@/features/orders/orderListLink'
import { detailRoute } from '@/features/orders/orderRules'
import type { PayInfo } from '@/features/payment/contract'
import { formatAddress, parseAddress } from '@/platform/screens'
import { ownRoute } from '@/services/navigation'

interface FollowUp {
  text: string
  route: string
  /** The route is a list, which has something new after the payment. */
  isNews?: boolean
}

const others: Partial<Record<string, FollowUp>> = {
  recharge: { text: '充值记录', route: '/otherpages/recharge/order_list/order_list', isNews: true },
  membercard: { text: '客户卡', route: '/otherpages/member/card/card' },
  presale: { text: '查看订单', route: '/promotionpages/presale/order_list/order_list', isNews: true },
}

/** Routes with a text of their own, by their paths without parameters. `unpaid` replaces them if the payment has failed. */
const places: Partial<Record<string, { text: string; unpaid: { text: string; path: string } }>> = {
  '/otherpages/blindBox/my_prize/my_prize': {
    text: '我的奖品',
    unpaid: { text: '返回盲盒', path: '/otherpages/blindBox/index/index' },
  },
}

type Paid = Pick<PayInfo, 'order_type' | 'order_id' | 'out_trade_no'>

function toOrder(source: string, payment: Paid): FollowUp {
  const { order_id, out_trade_no } = payment
  const text = '查看订单'
  if (source === 'pointexchange') {
    return { text, route: `/copyPage/order/detail_point/detail_point?out_trade_no=${out_trade_no}` }
  }
  if (order_id) return { text, route: `${detailRoute(payment)}?order_id=${order_id}` }
  // Several orders can be paid together.
  return { text, route: orderListLink(), isNews: true }
}

/** Where a payment leads, by what it was for, and whether it has failed. */
export function followUp(source: string, payment: Paid, hasFailed: boolean): FollowUp {
  const route = ownRoute(source)
  if (!route) return others[source] ?? toOrder(source, payment)
  const { path, query } = parseAddress(route)
  const place = places[path]
  if (place && hasFailed) {
    return { text: place.unpaid.text, route: formatAddress({ path: place.unpaid.path, query }) }
  }
  return { text: place?.text ?? '查看订单', route }
}
