/*
 * Lets staff look up a paid order by its code, mark it as redeemed and list what has been
 * redeemed. Lookup and redemption share one search, which demands a verifier before it compares
 * any code. Redemption then checks the order's status and refunds before it completes the order.
 * No log is kept: the records are read from the completed orders themselves.
 */
import { checkIsVerifier } from '../../../src/features/member/contract.ts'
import {
  redeem,
  verifyInfo,
  verifyRecords,
  verifyTypes,
} from '../../../src/features/orders/verification/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { timeStampTurnTime } from '../../../src/services/time.ts'
import { descriptionOf } from '../../goods/description.ts'
import { ok, on, pageOf, type Call } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { codeOf, hasCards, verifierName } from '../deliveryRecord.ts'
import { timeOf } from '../events.ts'
import { completeOrder } from '../moves.ts'
import type { Order } from '../order.ts'
import { isUnderWay, newestRefund } from '../refund/refund.ts'

/**
 * The keys are what typeOf returns and what verifyRecords compares with the requested type, so a
 * new kind needs an entry here and a branch there.
 */
const types = { pickup: { name: '自提订单' }, virtualgoods: { name: '虚拟商品' } }

/** How the code of an order is used; absent for orders without one. */
function typeOf(order: Order): keyof typeof types | undefined {
  // Virtual orders with cards and all other delivery types end as undefined, which keeps them out
  // of both the code search and the records.
  const { type } = order.delivery
  if (type === 'store') return 'pickup'
  return type === 'virtual' && !hasCards(order) ? 'virtualgoods' : undefined
}

/** Refuses everyone who may not redeem codes. */
function verifierIn<Fields extends object>({ member, shop }: Call<Fields>) {
  if (!shop.staff.isVerifier(member())) throw new Refusal('非核销员无此权限')
  return member()
}

/**
 * The lookup and the redemption both start here. An order without a paid time counts as unknown,
 * so its code gets the same answer as a wrong one.
 */
function orderBehind(call: Call<{ verify_code: string }>) {
  verifierIn(call)
  const order = call.shop.orders.all.find(
    (each) => typeOf(each) && timeOf(each, 'paid') && codeOf(each) === call.fields.verify_code,
  )
  if (!order) throw new Refusal('核销码不存在')
  // An order that was paid and later closed still matches the search, so it needs a refusal of its
  // own.
  if (order.status === 'closed') throw new Refusal('订单已关闭')
  return order
}

const itemsOf = ({ lines }: Order) =>
  lines.map(({ sku, num, charges, paid }) => {
    const { sku_image: img, sku_name: name } = descriptionOf(sku)
    // The unit price is that of the first charge, or the current price of the goods if there is
    // none; the total is what was paid for the whole line.
    return { img, name, num, price: formatCents(charges[0]?.price ?? sku.price), all: formatCents(paid) }
  })

export const verificationRoutes = [
  on(checkIsVerifier, (call) => ok(verifierIn(call).member_id)),
  on(verifyTypes, (call) => {
    verifierIn(call)
    return ok(types)
  }),

  on(verifyInfo, (call) => {
    const order = orderBehind(call)
    const { order_no, buyer, delivery, buyer_message } = order
    const used = timeOf(order, 'completed')
    const facts = {
      订单编号: order_no,
      下单时间: timeStampTurnTime(timeOf(order, 'unpaid')),
      客户: buyer.nickname,
      提货门店: delivery.type === 'store' ? delivery.store.store_name : '',
      买家留言: buyer_message,
    }
    // Facts without a value lose their row: a virtual order has no store name, so no pickup row is
    // shown.
    return ok({
      item_array: itemsOf(order),
      remark_array: Object.entries(facts).flatMap(([title, value]) => (value ? [{ title, value }] : [])),
      verify_type_name: types[typeOf(order) ?? 'pickup'].name,
      is_verify: used ? 1 : 0,
      verifier_name: used ? verifierName(order) : '',
      verify_time: used,
    })
  }),

  on(redeem, (call) => {
    const order = orderBehind(call)
    // The search also finds completed orders, because verifyInfo shows them as used. A second
    // redemption must therefore be stopped here.
    if (order.status === 'completed') throw new Refusal('该核销码已使用')
    // One line with a refund under way blocks the whole order, since a code is redeemed for all
    // lines at once.
    if (order.lines.some((line) => isUnderWay(newestRefund(line))))
      throw new Refusal('订单正在退款，不能核销')
    // For pickup, the shipped status means that the goods are ready in the store. Virtual orders
    // skip this step.
    if (order.delivery.type === 'store' && order.status !== 'shipped')
      throw new Refusal('门店正在备货，暂不能提货')
    order.verifier = call.member()
    completeOrder(call.shop, order)
    return ok(null, { message: '核销成功' })
  }),

  on(verifyRecords, (call) => {
    verifierIn(call)
    const { shop, fields } = call
    // The filter makes a new array, so sorting in place leaves the shop's own order list as it is.
    // The newest redemption comes first.
    const redeemed = shop.orders.all
      .filter((order) => order.status === 'completed' && typeOf(order) === fields.verify_type)
      .sort((one, other) => timeOf(other, 'completed') - timeOf(one, 'completed'))
    const { list, ...page } = pageOf(redeemed, fields)
    return ok({
      ...page,
      list: list.map((order) => ({
        verify_code: codeOf(order),
        verifier_name: verifierName(order),
        verify_time: timeOf(order, 'completed'),
        item_array: itemsOf(order).map(({ img, name, num, price }) => ({ img, name, num, price })),
      })),
    })
  }),
]
