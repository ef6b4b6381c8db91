import { ctrl } from '@/services/ctrl'
import { endOf } from '@/services/time'
import type { Order, OrderAction, OrderGoods } from './contract'

const detailScreens: Partial<Record<number, string>> = {
  2: '/copyPage/order/detail_pickup/detail_pickup',
  3: '/copyPage/order/detail_local_delivery/detail_local_delivery',
  4: '/copyPage/order/detail_virtual/detail_virtual',
}

/** The route of the screen that shows an order; it takes the `order_id`. */
export const detailRoute = ({ order_type }: Pick<Order, 'order_type'>) =>
  detailScreens[order_type] ?? '/copyPage/order/detail/detail'

const deliveredTypes: Partial<Record<string, number>> = { express: 1, store: 2, local: 3 }

/** The `order_type` by how an order is delivered. Only virtual goods aren't delivered. */
export const deliveredType = (delivery_type: string) => deliveredTypes[delivery_type] ?? 4

type PricedLine = Pick<
  OrderGoods,
  'price' | 'original_price' | 'num' | 'discount_goods_limit' | 'promotion_type_name' | 'promotion_label'
>

/** A special price may hold for only some units of a line, or for none if it was used up. */
export function splitPrice(line: PricedLine) {
  const { price, original_price, num, discount_goods_limit: special } = line
  const isSpecial = /秒杀|折扣/.test(line.promotion_type_name) || line.promotion_label === 'wholesale'
  if (!isSpecial || num <= special) return [{ price, num }]
  return [
    { price, num: special },
    { price: original_price, num: num - special },
  ]
}

/** How many units of a line cost which price. */
export function priceRows(line: PricedLine) {
  const rows = splitPrice(line)
  return rows.length > 1 ? rows.filter(({ num }) => num > 0) : rows
}

export const specificationText = ({ sku_spec_format }: Pick<OrderGoods, 'sku_spec_format'>) =>
  sku_spec_format.map(({ spec_value_name }) => spec_value_name).join('; ')

/** The paths of the pictures that prove the payment. */
export function vouchersOf({ voucher_img }: Pick<Order, 'voucher_img'>): string[] {
  const paths: unknown[] = Array.isArray(voucher_img) ? voucher_img : String(voucher_img ?? '').split(',')
  return paths.map(String).filter(Boolean)
}

/** Whether the lines of an order can be refunded all at once. */
export const offersOneKeyRefund = ({ order_status, pay_type }: Pick<Order, 'order_status' | 'pay_type'>) =>
  ctrl.YJTK && pay_type !== 'POINT' && (order_status === 1 || order_status === 3)

/** Whether the customer pays outside the app and can prove it, by how the order is settled. */
export const offersVoucher = (
  { order_status }: Pick<Order, 'order_status'>,
  settlement?: Order['settle_type'],
) => ctrl.ZFPZ && order_status !== -1 && settlement?.is_pay === 0

/** A settlement outside the app, for which the customer needs to know the shop's bank account. */
export const bankTransferSettlement = 19

/**
 * The actions that the shop offers for an order. An order that is settled by bank transfer isn't paid in the app, except where
 * the shop sends its settlement type as a text.
 */
export const actionsOf = ({
  action,
  settle_type_id,
  order_status,
}: Pick<Order, 'action' | 'settle_type_id' | 'order_status'>) =>
  settle_type_id === bankTransferSettlement && order_status === 0
    ? action.filter(({ title }) => title !== '支付' && title !== '代支付')
    : action

/** Whether the order still waits for its payment in the app. */
export const canBePaid = ({ order_status, settle_type }: Pick<Order, 'order_status' | 'settle_type'>) =>
  order_status === 0 && settle_type?.is_pay !== 0

/**
 * An order, and when it closes if it stays unpaid: in milliseconds by this phone's clock, 0 if it is paid or that time is over.
 */
export type TimedOrder = Order & { closesAt: number }

/** Lists and details have `auto_close`, the seconds for which an order stays open, in different places. */
export const withEnd = (order: Order, timestamp: number, auto_close = order.auto_close): TimedOrder => ({
  ...order,
  closesAt: order.order_status === 0 ? endOf(order.create_time + auto_close, timestamp) : 0,
})

/** Whether an order for pickup is paid, and neither collected nor closed. */
export const canBeCollected = ({ pay_status, order_status }: Pick<Order, 'pay_status' | 'order_status'>) =>
  pay_status > 0 && order_status !== 10 && order_status !== -1

/** Whether a carrier brings the order: it isn't for pickup, for local delivery or of virtual goods. */
const wasSent = ({ order_type }: Pick<Order, 'order_type'>) => ![2, 3, 4].includes(order_type)

/** Whether an action is what the customer most likely wants next with an order or refund. It stands out among the others. */
export const isMainAction = (action: string) =>
  [
    'orderPay',
    'orderPayDeposit',
    'orderPayFinal',
    'memberTakeDelivery',
    'orderRefundDelivery',
    'buyagain',
    'detail',
  ].includes(action)

const offer = (action: string, title: string, isOffered = true): OrderAction[] =>
  isOffered ? [{ action, title }] : []

/**
 * What a customer's list offers for an order: the shop's actions, and some of the app's own. `evaluation` is the text of
 * the button that evaluates the order, while that is possible.
 */
export function listButtons(order: Order, evaluation: string | undefined): OrderAction[] {
  const evaluate = evaluation ? offer('memberOrderEvaluation', evaluation) : []
  const refund = offer('toRefund', '一键退款', offersOneKeyRefund(order))
  const voucher = offer('uploadPayImgOpen', '上传凭证', offersVoucher(order, order.settle_type))
  const again = offer('buyagain', '再次购买')
  if (order.action.length) return [...evaluate, ...refund, ...voucher, ...actionsOf(order)]
  if (evaluation) return [...evaluate, ...voucher, ...offer('trace', '查看物流', wasSent(order)), ...again]
  return [...voucher, ...refund, ...again]
}

/** What is offered to those who serve the customer: the shop's actions, or the details if there are none. */
export function servingButtons(order: Order, evaluation: string | undefined) {
  const buttons = [...(evaluation ? offer('memberOrderEvaluation', evaluation) : []), ...actionsOf(order)]
  return buttons.length ? buttons : offer('detail', '查看详情')
}
