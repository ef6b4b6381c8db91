import {
  fenxiaoOrderInfo,
  fenxiaoOrderPage,
  memberOrderPage,
  type FenxiaoOrderFilter,
} from '../../src/features/distribution/orderContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { attributesOf, descriptionOf } from '../goods/description.ts'
import { sum } from '../orders/bill.ts'
import { timeOf } from '../orders/events.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { lineRecord, statusOf } from '../orders/record.ts'
import { unitsLeft } from '../orders/refund/refund.ts'
import { ok, on, pageOf, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { isWanted, says, settlementOf } from '../staff/sales.ts'
import type { ShopState } from '../state.ts'
import { distributorIn } from './accountRoutes.ts'
import { earnersOf, lineCommission, ordersOf, rateFor } from './commissions.ts'
import type { Distributor } from './distributors.ts'
import { memberInTeam } from './team.ts'

const settlementRecord = (order: Order) => ({
  is_refund: settlementOf(order) === 3 ? 1 : 0,
  is_settlement: settlementOf(order) === 2 ? 1 : 0,
})

/** Seconds until a sent order counts as received. */
function timeLeft({ orders }: ShopState, order: Order) {
  if (order.status !== 'shipped') return 0
  return Math.max(Math.floor(timeOf(order, 'shipped') + orders.autoReceive - Date.now() / 1000), 0)
}

/** An order as a distributor sees it: without what distributors further up earn. */
function orderRecord(shop: ShopState, order: Order, viewer: Distributor) {
  const earners = earnersOf(shop, order)
  const { code, name } = statusOf(order)

  function earnerIn(line: OrderLine, place: number) {
    const earner = place <= earners.indexOf(viewer) ? earners[place] : undefined
    return earner && { ...earner, money: formatCents(lineCommission(line, rateFor(shop, order, earner))) }
  }

  function lineOf(line: OrderLine) {
    const [one, two, three] = [0, 1, 2].map((place) => earnerIn(line, place))
    const { sku_name, sku_image } = descriptionOf(line.sku)
    return {
      fenxiao_order_id: line.order_goods_id,
      sku_name,
      sku_image,
      attr: attributesOf(line.sku),
      status_name: unitsLeft(line) ? name : '已退款',
      real_goods_money: formatCents(line.paid),
      num: line.num,
      one_fenxiao_id: one?.fenxiao_id,
      one_fenxiao_name: one?.fenxiao_name,
      one_commission: one?.money,
      two_fenxiao_id: two?.fenxiao_id,
      two_fenxiao_name: two?.fenxiao_name,
      two_commission: two?.money,
      three_fenxiao_id: three?.fenxiao_id,
      three_fenxiao_name: three?.fenxiao_name,
      three_commission: three?.money,
    }
  }

  return {
    ...settlementRecord(order),
    order_id: order.order_id,
    order_no: order.order_no,
    member_name: order.buyer.nickname,
    mobile: order.buyer.mobile,
    fenxiao_name: earners[0]?.fenxiao_name,
    fenxiao_id: viewer.fenxiao_id,
    count_money: formatCents(sum(order.lines.map(({ paid }) => paid))),
    order_status: code,
    order_status_name: name,
    auto_delivery_time: timeLeft(shop, order),
    order_list: order.lines.map(lineOf),
  }
}

type ListCall = Call<FenxiaoOrderFilter & { is_settlement: number; page: number; page_size: number }>

function pageFor({ shop, fields }: ListCall, viewer: Distributor, orders: Order[]) {
  const { pay_time: first, end_time: last, customername: customer, order_no, salesman = '' } = fields
  const { order_status = '' } = fields
  const settlement = Number(fields.is_settlement) || 0
  const isFound = isWanted({ first, last, customer, order_no })
  const found = orders.filter(
    (order) =>
      isFound(order) &&
      (!settlement || settlementOf(order) === settlement) &&
      (order_status === '' || statusOf(order).code === Number(order_status)) &&
      earnersOf(shop, order).some(({ fenxiao_name }) => says(salesman)(fenxiao_name)),
  )
  const { list, ...counts } = pageOf(found, fields)
  return { ...counts, list: list.map((order) => orderRecord(shop, order, viewer)) }
}

export const orderRoutes = [
  on(fenxiaoOrderPage, (call) => {
    const viewer = distributorIn(call)
    return ok(pageFor(call, viewer, ordersOf(call.shop, viewer)))
  }),
  on(memberOrderPage, (call) => {
    const viewer = distributorIn(call)
    const member = memberInTeam(call)
    const orders = ordersOf(call.shop, viewer).filter(({ buyer }) => buyer === member)
    return ok(pageFor(call, viewer, orders))
  }),

  on(fenxiaoOrderInfo, (call) => {
    const { shop, fields } = call
    const viewer = distributorIn(call)
    const isAsked = ({ order_goods_id }: OrderLine) => order_goods_id === Number(fields.fenxiao_order_id)
    const order = ordersOf(shop, viewer).find(({ lines }) => lines.some(isAsked))
    const line = order?.lines.find(isAsked)
    if (!order || !line) throw new Refusal('订单不存在')
    const { sku_name, sku_image, price, num, real_goods_money } = lineRecord(line)
    return ok({
      ...settlementRecord(order),
      order_no: order.order_no,
      sku_name,
      sku_image,
      price,
      num,
      real_goods_money,
      commission_level: earnersOf(shop, order).indexOf(viewer) + 1,
      commission: formatCents(lineCommission(line, rateFor(shop, order, viewer))),
    })
  }),
]
