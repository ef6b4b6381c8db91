/*
 * Translates the shop's own order into the record that the app reads, without changing the order.
 * orderRecord puts a whole order together: statusOf supplies code and name, actionsOf the buttons,
 * and lineRecord converts each line. Delivery, invoice and money come as groups of fields that are
 * spread into the result, so a field written further down replaces an earlier one of the same
 * name. Amounts are kept in cents and formatted only on the way out.
 */
import type { Order as OrderRecord, OrderAction, OrderGoods } from '../../src/features/orders/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { erpUidOf } from '../account/erp.ts'
import type { Sku } from '../catalogue/catalogue.ts'
import { descriptionOf } from '../goods/description.ts'
import type { Sent } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { inYuan } from './bill.ts'
import { deliveryRecord } from './deliveryRecord.ts'
import { canEvaluate, isEvaluated } from './evaluation.ts'
import { timeOf } from './events.ts'
import { costOf } from './invoice.ts'
import { invoicePicture, isInvoiced } from './invoices.ts'
import { orderTypes } from './life.ts'
import { isWaiting, type LineOffer, type Order, type OrderLine, type OrderStatus } from './order.ts'
import { refundStatusOf } from './refund/record.ts'

/**
 * No state has code 2 here, because statusOf gives it to shipped orders that wait in a store.
 */
const statusCodes: Record<OrderStatus, number> = { unpaid: 0, paid: 1, shipped: 3, completed: 10, closed: -1 }

const statusNames: Record<OrderStatus, string> = {
  unpaid: '待付款',
  paid: '待发货',
  shipped: '已发货',
  completed: '已完成',
  closed: '已关闭',
}

/** The states have other names for orders that the customer collects, and for virtual goods. */
export function statusOf(order: Order) {
  // This comes before the other cases, since a paid order whose group is still running would
  // otherwise read as ready to be sent. Only the name differs; the code stays that of the state,
  // so 1 for a paid order.
  if (isWaiting(order)) return { code: statusCodes[order.status], name: '待成团' }
  const { status, delivery } = order
  if (delivery.type === 'store' && status === 'shipped') return { code: 2, name: '待提货' }
  const code = statusCodes[status]
  // Virtual goods keep code 1 and change only the name, unlike store orders above, which change
  // both.
  if (delivery.type === 'virtual' && status === 'paid') return { code, name: '待使用' }
  return { code, name: statusNames[status] }
}

/** What the customer can do with the order now. */
function actionsOf({ status, delivery, settlement }: Order): OrderAction[] {
  const trace = { action: 'trace', title: '查看物流' }
  // Without is_pay the payment happens outside the app, so closing is all that the customer can
  // do. Such an order also gets no closing timer in createOrder.
  if (status === 'unpaid') {
    const close = { action: 'orderClose', title: '关闭订单' }
    if (!settlement.is_pay) return [close]
    return [close, { action: 'daiOrderPay', title: '代支付' }, { action: 'orderPay', title: '支付' }]
  }
  // Paid, completed and closed orders offer nothing, and neither do those collected in a store. Of
  // the shipped rest, only express orders can be traced, as packagesOf returns no parcels for
  // other kinds.
  if (status !== 'shipped' || delivery.type === 'store') return []
  const receive = { action: 'memberTakeDelivery', title: '确认收货' }
  return delivery.type === 'express' ? [trace, receive] : [receive]
}

const offerNames: Record<LineOffer, string> = {
  seckill: '秒杀',
  discount: '限时折扣',
  wholesale: '批发',
  bundling: '组合套餐',
  getfree: '换购',
}

/** If the size is the only choice, it is already among the attributes. */
const specificationOf = ({ goods, values }: Sku) =>
  goods.skus.length > 1 && goods.choices[0] !== '规格'
    ? values.map((spec_value_name) => ({ spec_value_name }))
    : []

export function lineRecord(line: OrderLine): Sent<OrderGoods> {
  const { order_goods_id, sku, num, charges, paid, offer } = line
  // A line can cost two prices. With charges of 1 unit at 900 and 2 at 1000, price comes from 900,
  // original_price from 1000, and discount_goods_limit is 1. With a single charge, rest falls back
  // to first and both prices are equal; with none, the whole line counts at the price of its sku.
  const [first = { price: sku.price, num }, rest = first] = charges
  return {
    ...descriptionOf(sku),
    order_goods_id,
    goods_class: sku.goods.virtual ? 2 : 1,
    sku_spec_format: specificationOf(sku),
    num,
    price: formatCents(first.price),
    original_price: formatCents(rest.price),
    discount_goods_limit: first.num,
    promotion_type_name: offer ? offerNames[offer] : '',
    promotion_label: offer === 'wholesale' ? offer : '',
    real_goods_money: formatCents(paid),
    refund_status: refundStatusOf(line),
  }
}

function invoiceRecord(order: Order, origin: string): Sent<OrderRecord> {
  const { receipt_type, buyer, invoice } = order
  // Stays empty until the order is completed, even if an invoice was asked for, because isInvoiced
  // also checks the state.
  const invoice_image = isInvoiced(order) ? invoicePicture(order, origin) : ''
  // An invoice that the customer filled in wins over receipt_type. Without one, types 2 and 3 get
  // a record made up from the buyer's name, and type 1 adds no invoice fields at all.
  if (invoice) return { ...invoice, is_invoice: 1, invoice_rate: String(costOf(invoice).rate), invoice_image }
  if (receipt_type < 2) return {}
  return {
    is_invoice: 1,
    invoice_type: 2,
    invoice_title_type: 2,
    invoice_title: buyer.nickname,
    invoice_content: receipt_type === 3 ? '商品明细（增值税专用发票）' : '商品明细（增值税普通发票）',
    invoice_email: `${buyer.username}@example.com`,
    invoice_image,
  }
}

/** How the order was paid; the settlement type only says when and where. */
function payTypeOf({ money, settlement }: Order) {
  // Checked first, so an order with nothing left to pay never shows a settlement type, whichever
  // one was chosen.
  if (!money.pay_money) return '余额支付'
  return settlement.is_pay ? '微信支付' : settlement.name
}

/** An order as the app gets it, in lists and details. */
export function orderRecord(order: Order, shop: ShopState, origin: string): Sent<OrderRecord> {
  const { status, settlement, money, lines } = order
  const { code, name } = statusOf(order)
  // Taken from the events and not from the current status, so pay_status remains 1 once a paid
  // order is shipped or completed.
  const paid = timeOf(order, 'paid')
  return {
    order_id: order.order_id,
    order_no: order.order_no,
    out_trade_no: order.out_trade_no,
    order_type: orderTypes[order.delivery.type],
    create_time: timeOf(order, 'unpaid'),
    pay_time: paid,
    close_time: timeOf(order, 'closed'),
    goods_num: lines.reduce((sum, { num }) => sum + num, 0),
    order_status: code,
    order_status_name: name,
    order_status_action: { icon: `upload/app/order/status-${status}.png` },
    action: actionsOf(order),
    auto_close: shop.orders.autoClose,
    pay_status: paid ? 1 : 0,
    pay_type: order.promotion?.type === 'pointexchange' ? 'POINT' : '',
    pay_type_name: payTypeOf(order),
    settle_type_id: settlement.id,
    settle_type_name: settlement.name,
    settle_type: { is_pay: settlement.is_pay },
    is_fenxiao: 1,
    voucher_img: order.vouchers?.join(','),
    employeename: shop.staff.clerk.employeename,
    erp_uid: erpUidOf(order.buyer),
    nickname: order.buyer.nickname,
    ...inYuan(money),
    buyer_message: order.buyer_message,
    promotion_type: order.promotion?.type,
    promotion_type_name: order.promotion?.name,
    predict_delivery_time: order.promotion?.deliveryTime,
    ...deliveryRecord(order),
    ...invoiceRecord(order, origin),
    is_enable_refund: status !== 'unpaid' && status !== 'closed' && !isWaiting(order),
    is_evaluate: canEvaluate(order) ? 1 : 0,
    evaluate_status: isEvaluated(order) ? 1 : 0,
    order_goods: lines.map(lineRecord),
  }
}
