import type { Member } from '../account/members.ts'
import type { Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { customerFor } from '../served/customerFor.ts'
import type { ShopState } from '../state.ts'
import { timeOf } from './events.ts'
import type { Order } from './order.ts'

/** Whether a member is the buyer of an order, or the salesman who placed it. */
const isOf = (member: Member) => (order: Order) => order.buyer === member || order.salesman === member

/** The member's own orders, including those placed for customers. */
export const ownOrders = ({ shop, member }: Pick<Call, 'shop' | 'member'>) =>
  shop.orders.all.filter(isOf(member()))

type Zone = ReturnType<ShopState['zones']['managedBy']>[number]

/** Whether a member of the zone has ordered some of its goods. */
const isOrderIn =
  ({ goods, groups }: Zone) =>
  ({ buyer, lines }: Order) =>
    (!groups.length || groups.some(({ member_ids }) => member_ids.has(buyer.member_id))) &&
    lines.some(({ sku }) => goods.includes(sku.goods))

/**
 * The orders that a member may act on: the member's own, those of the customers whom the member or the member's team
 * serves, and those in the member's zones.
 */
function ordersInReach({ shop, member }: Call<object>) {
  const areInZones = shop.zones.managedBy(member()).map(isOrderIn)
  const { customers } = shop.staff.visibleTo(member())
  const isOwn = isOf(member())
  return shop.orders.all.filter(
    (order) =>
      isOwn(order) || customers.includes(order.buyer) || areInZones.some((isInZone) => isInZone(order)),
  )
}

/**
 * The orders that a member may see: the member's own, with `member_id` those of a customer, or with `sale_control_id`
 * those in a zone that the member manages.
 */
export function ordersFor(call: Call<{ member_id?: number | string; sale_control_id?: string }>): Order[] {
  const { sale_control_id } = call.fields
  if (sale_control_id) {
    const zone = call.shop.zones.managedBy(call.member()).find(({ id }) => id === Number(sale_control_id))
    if (!zone) throw new Refusal('您没有管理权限')
    return call.shop.orders.all.filter(isOrderIn(zone))
  }
  return call.shop.orders.all.filter(isOf(customerFor(call)))
}

/** An order that the member may act on. Refuses any other. */
export function orderFor(call: Call<{ order_id: number | string }>): Order {
  const order = ordersInReach(call).find(({ order_id }) => order_id === Number(call.fields.order_id))
  if (!order) throw new Refusal('订单不存在')
  return order
}

/** An order whose parcels the member may follow. That includes orders on which the member earns commission. */
export function trackedOrder(call: Call<{ order_id: number | string }>): Order {
  const { shop, member, fields } = call
  const order = shop.orders.all.find(({ order_id }) => order_id === Number(fields.order_id))
  const earners = order ? shop.distribution.earnersOf(order.buyer, timeOf(order, 'unpaid')) : []
  return order && earners.some((earner) => earner.member === member()) ? order : orderFor(call)
}

/** A line of an order that the member may act on, with the order. */
export function lineFor(call: Call<{ order_goods_id: number | string }>) {
  const id = Number(call.fields.order_goods_id)
  for (const order of ordersInReach(call)) {
    const line = order.lines.find(({ order_goods_id }) => order_goods_id === id)
    if (line) return { order, line }
  }
  throw new Refusal('订单商品不存在')
}
