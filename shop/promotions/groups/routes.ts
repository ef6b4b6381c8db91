/*
 * Answers three requests about the groups of one promotion: the list of a customer's orders in
 * them, the group behind one such order, and a group looked up by its own id for an invitation.
 * The first two start from `groupedOrders`, which narrows the customer's orders to those with a
 * group of this promotion. The third starts from the group and needs neither an order nor a
 * logged-in visitor. All of them build on `groupRecord` for the goods and the members' faces, and
 * none of them changes a group.
 */
import { groupEndpoints } from '../../../src/features/promotions/groups/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineFor } from '../../catalogue/offers/offer.ts'
import { descriptionOf } from '../../goods/description.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { timeOf } from '../../orders/events.ts'
import { orderTypes } from '../../orders/life.ts'
import type { Order } from '../../orders/order.ts'
import { ok, on, pageOf, type Call } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { rewardOf } from '../pinfan/offers.ts'
import { faceOf, groupWith, has, timesBought, type Group } from './groups.ts'
import { usualPrice } from './record.ts'

/**
 * An order has a group only after `takePlace` has given it one, so the guard below lets the rest
 * of the code read `group` without checking again.
 */
type GroupedOrder = Order & { group: Group }
const isGrouped = (order: Order): order is GroupedOrder => order.group !== undefined

/** The id by which the app asks for the group of an order. */
const idOf = ({ order_id }: Order) => 70_000 + order_id

/**
 * Used in both directions: `orderRecord` sends these numbers, and the list request filters by
 * them.
 */
const codes: Record<Group['status'], number> = { failed: 1, running: 2, complete: 3 }

/**
 * An order passes the size that was bought. An invitation has no order, so the default takes the
 * size of the offer's first line; an order without lines falls back to it as well.
 */
function groupRecord({ offer, members }: Group, sku = lineFor(offer).sku) {
  const { sku_name, sku_image } = descriptionOf(sku)
  return {
    sku_name,
    sku_image,
    pintuan_num: offer.pintuan_num,
    pintuan_count: members.length,
    member_list: members.map((place) => ({ member_id: place.member.member_id, member_img: faceOf(place) })),
  }
}

/** The reward of a customer who didn't win the goods. */
function rewardRecord({ order_id, group }: GroupedOrder) {
  if (group.promotion !== 'pinfan') return {}
  const { reward_type } = rewardOf(group.offer)
  // `hasWon` stays undefined until the draw, so the comparison with `false` keeps members of an
  // undecided group from counting as losers.
  const hasLost = group.members.some(({ order, hasWon }) => order?.order_id === order_id && hasWon === false)
  if (group.status !== 'complete' || !hasLost) return { reward_type }
  // The order id goes into a different field for a coupon (type 3) than for money or points. A
  // loser with order 12 and a coupon gets `c_related_id: 12`.
  const related = reward_type === 3 ? { c_related_id: order_id } : { m_related_id: order_id }
  return { reward_type, ...related, pintuan_status: codes.failed }
}

/**
 * `rewardRecord` has to be spread last, because its `pintuan_status` replaces the group's own. In
 * a complete rebate group, a winner shows 3 and a loser 1.
 */
function orderRecord(order: GroupedOrder) {
  const { order_id, group, delivery, money, lines } = order
  return {
    ...groupRecord(group, lines[0]?.sku),
    id: idOf(order),
    pintuan_id: group.offer.id,
    order_id,
    delivery_type: delivery.type === 'virtual' ? '' : delivery.type,
    pay_time: timeOf(order, 'paid'),
    order_money: formatCents(money.order_money),
    pintuan_status: codes[group.status],
    group_end_time: group.end_time,
    ...rewardRecord(order),
  }
}

/** What was bought in groups by the member, or by the customer whom a salesman is serving. */
const groupedOrders = ({ shop, member }: Pick<Call, 'shop' | 'member'>, promotion: Group['promotion']) =>
  shop.orders
    .of(shop.staff.buyerFor(member()).member_id)
    .filter(isGrouped)
    .filter(({ group }) => group.promotion === promotion)

/** The groups in which a customer has bought, and those to which friends have invited the customer. */
export function groupRoutes(promotion: Group['promotion']) {
  const endpoints = groupEndpoints(promotion)
  return [
    on(endpoints.orders, (call) => {
      const { fields } = call
      // A missing or unknown status code equals none of the numbers in `codes`, so the page is
      // then empty. The rest is sorted by payment, the latest first.
      const orders = groupedOrders(call, promotion)
        .filter(({ group }) => codes[group.status] === Number(fields.pintuan_status))
        .sort((one, other) => timeOf(other, 'paid') - timeOf(one, 'paid'))
        .map(orderRecord)
      return ok(pageOf(orders, fields))
    }),

    on(endpoints.ownGroup, (call) => {
      const { fields, shop } = call
      // The id is the one that `idOf` made, so 70012 finds order 12. Only the orders of this
      // customer and this promotion are searched; any other id is refused.
      const order = groupedOrders(call, promotion).find((other) => idOf(other) === Number(fields.id))
      if (!order) throw new Refusal('拼团不存在')
      const { group, lines, delivery, order_id } = order
      const line = lineFor(group.offer, lines[0]?.sku.sku_id)
      return ok({
        ...groupRecord(group, line.sku),
        group_id: group.group_id,
        pintuan_id: group.offer.id,
        group_num: timesBought(group.offer, shop),
        pintuan_price: formatCents(line.price),
        discount_price: usualPrice(group.offer, line.sku, viewerOf(call)),
        group_end_time: group.status === 'failed' ? 0 : group.end_time,
        head_id: group.members[0]?.member.member_id,
        order_id,
        order_type: orderTypes[delivery.type],
      })
    }),

    on(endpoints.invitation, ({ fields, shop, visitor }) => {
      const group = groupWith(shop, fields.group_id)
      // An unknown group has no promotion and fails this comparison too, so one check covers both
      // a wrong id and a group of the other promotion.
      if (group?.promotion !== promotion) throw new Refusal('拼团不存在')
      return ok({
        ...groupRecord(group),
        pintuan_price: formatCents(lineFor(group.offer).price),
        end_time: group.status === 'failed' ? 0 : group.end_time,
        is_self: visitor !== undefined && has(group, shop.staff.buyerFor(visitor)),
      })
    }),
  ]
}
