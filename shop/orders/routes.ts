/*
 * Answers the app's requests about orders and joins the routes for evaluations, foreign orders and
 * invoices into the same list. Handlers first get the orders through the functions of `access.ts`,
 * then check their state, and leave closing and completing to `life.ts` and `moves.ts`. Paying is
 * the longest path: `tradeNumberFor` checks all chosen orders before it opens one payment for
 * them.
 */
import { orderCounts } from '../../src/features/member/contract.ts'
import {
  closeOrder,
  orderCount,
  orderDetail,
  orderGoodsAnnex,
  orderList,
  orderPackages,
  payOrders,
  takeDelivery,
  uploadVoucher,
} from '../../src/features/orders/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { orderFor, ordersFor, ownOrders, trackedOrder } from './access.ts'
import { documentsOf } from './documents.ts'
import { evaluationRoutes } from './evaluation.ts'
import { foreignOrderRoutes } from './foreign.ts'
import { invoiceRoutes } from './invoices.ts'
import * as life from './life.ts'
import { countsOf, isIn, orderListing } from './listing.ts'
import { completeOrder } from './moves.ts'
import type { Order } from './order.ts'
import { packagesOf } from './packages.ts'
import { orderRecord } from './record.ts'

/** Whether the keyword is part of the order's number or of the name of its goods. */
const matches = (keyword = '') => {
  // A keyword of nothing but spaces matches every order, as trimming leaves nothing to look for.
  const word = keyword.trim()
  return ({ order_no, lines }: Order) =>
    order_no.includes(word) || lines.some(({ sku }) => sku.goods.name.includes(word))
}

/** The states whose orders are counted, in the order of the answer. */
const counted = ['all', 'waitpay', 'waitsend', 'waitconfirm', 'waitrate'] as const

export const orderRoutes = [
  ...evaluationRoutes,

  on(orderCounts, (call) => ok(countsOf(ownOrders(call)))),

  on(orderList, (call) => ok(orderListing(call, ordersFor(call).filter(matches(call.fields.keyword))))),

  on(orderCount, (call) => {
    const orders = ordersFor(call).filter(matches(call.fields.keyword))
    return ok(counted.map((state) => orders.filter(isIn(state)).length))
  }),

  on(orderDetail, (call) => ok(orderRecord(orderFor(call), call.shop, call.origin))),

  on(orderPackages, (call) => ok(packagesOf(trackedOrder(call)))),

  on(closeOrder, (call) => {
    // The call closes the order and also reports whether it could. It goes through `life` because
    // the contract's route has the same name.
    if (!life.closeOrder(call.shop, orderFor(call))) throw new Refusal('订单已支付或已关闭，')
    return ok(null, { message: '订单已关闭' })
  }),

  on(takeDelivery, (call) => {
    const order = orderFor(call)
    // Orders for collection in a store can't be confirmed through this route.
    const isOnTheWay = order.status === 'shipped' && order.delivery.type !== 'store'
    if (!isOnTheWay) throw new Refusal('订单当前状态不能确认收货')
    completeOrder(call.shop, order)
    return ok(null, { message: '收货成功' })
  }),

  on(payOrders, (call) => ok(tradeNumberFor(call))),

  on(uploadVoucher, (call) => {
    const order = orderFor(call)
    // `split` returns at least one entry, so a request without images is still held against the
    // uploads below. The new paths replace earlier vouchers, and only after all of them have been
    // found.
    const paths = (call.fields.voucher_img ?? '').split(',')
    if (order.status === 'closed' || order.settlement.is_pay) throw new Refusal('该订单无需上传凭证')
    if (!paths.every((path) => call.shop.uploads.has(path))) throw new Refusal('请先上传凭证图片')
    order.vouchers = paths
    return ok()
  }),

  on(orderGoodsAnnex, ({ member, shop, fields, origin }) => {
    member()
    return ok(undefined, documentsOf(shop, fields.goods_id, origin))
  }),

  ...foreignOrderRoutes,
  ...invoiceRoutes,
]

/** Opens a new payment for one or several orders. They all get its trade number. */
function tradeNumberFor(call: Call<{ order_ids: string }>) {
  // The set drops repeated ids, so an order named twice is charged once.
  const ids = new Set((call.fields.order_ids ?? '').split(','))
  const orders = [...ids].map((order_id) => orderFor({ ...call, fields: { order_id } }))
  // All refusals come before `openTogether`, so one unsuitable order leaves the others with their
  // old trade numbers.
  if (orders.some(({ status }) => status !== 'unpaid')) throw new Refusal('订单已支付或已关闭')
  const outside = orders.find(({ settlement }) => !settlement.is_pay)
  if (outside) throw new Refusal(`订单${outside.order_no}无需在线支付`)
  const { payments } = call.shop
  // Adds up whole cents and formats only the total: 1250 and 800 give 2050.
  const total = orders.reduce((sum, { money }) => sum + money.pay_money, 0)
  const together = { pay_money: formatCents(total), pay_body: `合并支付 ${orders.length} 个订单` }
  const parts = orders.map(({ due }) => due)
  // A single order is paid under its own payment details; several share the total and a text with
  // their number.
  const tradeNo = payments.openTogether(parts.length === 1 ? payments.infoOf(parts[0]) : together, parts)
  // The trade number is how a payment finds its orders again, so each order has to take the new
  // one.
  for (const order of orders) order.out_trade_no = tradeNo
  return tradeNo
}
