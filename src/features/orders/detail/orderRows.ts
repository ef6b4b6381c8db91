/*
 * Turns an order into labelled rows for the parts of its detail screen: identity, payment,
 * settlement, invoice, courier and price. The functions share no state and depend on the order
 * they get, and for the settlement also on the shop's list of types. A part that doesn't apply
 * gives an empty list, so callers can spread the results together without checks.
 */
import { linesOf, type SettlementType } from '@/features/checkout/contract'
import { formatCents, toCents } from '@/services/money'
import { timeStampTurnTime } from '@/services/time'
import { given, sum, type DetailRow } from '@/ui/content/detailRows'
import type { Order } from '../contract'
import { bankTransferSettlement } from '../orderRules'

type Identity = Pick<Order, 'order_no' | 'out_trade_no' | 'create_time' | 'close_time'>

/**
 * The closing time goes through `given`, so an order that is still open has no such row, whereas
 * the other three rows are fixed.
 */
export const identityRows = ({ order_no, out_trade_no, create_time, close_time }: Identity): DetailRow[] => [
  { label: '订单编号：', value: order_no, copied: true },
  { label: '订单交易号：', value: out_trade_no },
  { label: '创建时间：', value: timeStampTurnTime(create_time) },
  ...given('关闭时间：', timeStampTurnTime(close_time)),
]

export const paymentRows = ({ pay_status, pay_type_name, pay_time }: Order): DetailRow[] =>
  pay_status > 0
    ? [
        { label: '支付方式：', value: pay_type_name },
        { label: '支付时间：', value: timeStampTurnTime(pay_time) },
      ]
    : []

export const deliveryRows = ({ delivery_type_name }: Order) => given('配送方式：', delivery_type_name)

export const remarkRows = ({ buyer_message, promotion_type_name }: Order): DetailRow[] => [
  ...given('买家留言：', buyer_message),
  ...given('活动优惠：', promotion_type_name),
]

/**
 * The order may hold the id as text, and `find` compares strictly, hence `Number`. While the types
 * are missing the result is undefined.
 */
export const settlementOf = ({ settle_type_id }: Order, types: readonly SettlementType[] = []) =>
  types.find(({ id }) => id === Number(settle_type_id))

/** The shop writes "户名：…" in one text. */
function labelled(text: string): DetailRow {
  // Splits after the first "：", which stays in the label: "户名：康宁" gives "户名：" and "康宁". A text
  // without one, or with nothing behind it, doesn't match and becomes the value, with no label.
  const [, label, value = text] = /^([^：]+：)(.+)$/.exec(text) ?? []
  return { label, value }
}

/** How the order is settled. */
export function settlementRows(order: Order, types: readonly SettlementType[] = []): DetailRow[] {
  const settlement = settlementOf(order, types)
  return [
    ...(order.is_fenxiao === 1
      ? [{ label: '结算方式：', value: settlement?.name || order.settle_type_name || '其他方式' }]
      : []),
    ...(settlement?.id === bankTransferSettlement ? linesOf(settlement).map(labelled) : []),
  ]
}

export function invoiceRows(order: Order): DetailRow[] {
  if (order.is_invoice <= 0) return []
  // Type 1 is on paper, any other counts as electronic. This also decides whether the last row
  // holds the postal or the e-mail address.
  const onPaper = order.invoice_type === 1
  return [
    { label: '发票类型：', value: onPaper ? '纸质发票' : '电子发票' },
    { label: '发票抬头类型：', value: order.invoice_title_type === 1 ? '个人' : '企业' },
    { label: '发票抬头：', value: order.invoice_title },
    { label: '发票内容：', value: order.invoice_content },
    onPaper
      ? { label: '发票邮寄地址：', value: order.invoice_full_address }
      : { label: '发票接收邮件：', value: order.invoice_email },
  ]
}

/** Local delivery: when and by whom. */
export function courierRows({ buyer_ask_delivery_time, package_list }: Order): DetailRow[] {
  // Characters 11 to 15 of "2026-03-05 09:05:00" are "09:05". An empty text stays empty, and the
  // row then promises immediate delivery.
  const time = timeStampTurnTime(buyer_ask_delivery_time).slice(11, 16)
  return [
    { label: '送达时间：', value: time || '立即送达' },
    ...(package_list
      ? [
          { label: '配送员：', value: package_list.deliverer },
          { label: '外卖电话：', value: package_list.deliverer_mobile },
        ]
      : []),
  ]
}

function adjustment({ adjust_money }: Order) {
  // The sign is taken from the cents and passed on separately, so the amount itself must be
  // positive: "-3.5" gives -350, then "3.50" and "-".
  const cents = toCents(adjust_money)
  return sum('订单调整', formatCents(Math.abs(cents)), cents < 0 ? '-' : '+')
}

/** What makes up the price of an order, the sum last. */
export const moneyRows = (order: Order, isDelivered: boolean): DetailRow[] => [
  { label: '商品金额', value: `￥${order.goods_money}` },
  ...(isDelivered ? [{ label: '运费', value: `￥${order.delivery_money}` }] : []),
  ...sum('客户卡', order.member_card_money),
  ...sum(`税费(${order.invoice_rate}%)`, order.invoice_money, '+'),
  ...sum('发票邮寄费', order.invoice_delivery_money, '+'),
  ...adjustment(order),
  ...sum('优惠', order.promotion_money, '-'),
  ...sum('优惠券', order.coupon_money, '-'),
  ...sum('使用余额', order.balance_money, '-'),
  ...sum('积分抵扣', order.point_money, '-'),
  { label: '实付金额：', value: `￥${order.pay_money}` },
]
