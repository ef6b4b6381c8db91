/*
 * Answers the staff requests for order counts and order pages, in one pair of routes for salesmen
 * and another for the agency. Each route turns its request fields into the same kind of filter,
 * and `ordersFor` uses that to pick the sold and refunded orders that count for the member of
 * staff. The result then goes to `countsOf`, or to `pageFor`, which keeps one settlement and cuts
 * a page. `recordsFor` prepares what both pages show of an order, and each route adds the rest
 * under its own field names.
 */
import {
  agencyOrderCount,
  agencyOrderPage,
  salesmanOrderCount,
  salesmanOrderPage,
  type ReservationTimes,
  type Settlement,
} from '../../src/features/staff/orderContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { attributesOf, pictureOf } from '../goods/description.ts'
import { sum } from '../orders/bill.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { statusOf } from '../orders/record.ts'
import { unitsLeft } from '../orders/refund/refund.ts'
import { ok, on, type Call } from '../protocol.ts'
import type { ShopState } from '../state.ts'
import { agent, salesmanFor, staffMember } from './access.ts'
import { commissionOf, orderCommission } from './commissions.ts'
import type { Position } from './positions.ts'
import {
  countsFor,
  isIn,
  isRefunded,
  isSold,
  isWanted,
  moneyOf,
  orderTime,
  says,
  sellerOf,
  settlementOf,
  staffPageOf,
  type Span,
} from './sales.ts'

type Level = Position['level']

/** Who earns commission on an order: the salesman who sold it, and all salesmen above that one. */
function earnersOf(shop: ShopState, order: Order) {
  // Keyed by level, so a level without a salesman stays absent and readers must expect undefined.
  // An order without a seller gives an empty object.
  const earners: Partial<Record<Level, Member>> = {}
  let salesman = sellerOf(shop, order)
  while (salesman) {
    earners[shop.staff.positionOf(salesman).level] = salesman
    salesman = shop.staff.superiorOf(salesman)
  }
  return earners
}

/**
 * Both routes fill this by spreading their request fields, so the values are strings as sent and
 * an unused filter may be missing or empty.
 */
interface Filter {
  create_time?: string
  end_time?: string
  /** The name of anybody who earns commission on the order. */
  salesman?: string
  /** The customer's name or phone number. */
  customer?: string
  order_no?: string
  goods_id?: string
  /** The time for which the customer was reserved. */
  reserved?: Span
}

/** The sales to the customers of a member of staff, including refunded ones, the newest first. */
function ordersFor(shop: ShopState, staff: Member, filter: Filter): Order[] {
  const { salesman = '', create_time: first, end_time: last, goods_id } = filter
  // One matching earner is enough, so the name of a superior also finds the orders that the team
  // below sold. A blank name accepts all orders.
  const isEarned = (order: Order) =>
    !salesman.trim() || Object.values(earnersOf(shop, order)).some(({ nickname }) => says(salesman)(nickname))
  const counts = countsFor(shop, staff)
  // The dates are passed on as `first` and `last`, the names that `isWanted` takes. The salesman,
  // the goods and the reserved time are checked here instead.
  const isFound = isWanted({ ...filter, first, last })
  const isReserved = filter.reserved ? isIn(filter.reserved) : () => true
  // The filter makes a new array, so reversing it leaves the shop's own order list as it was.
  // `goods_id` arrives as text and has to become a number before it can equal the id of the goods.
  return shop.orders.all
    .filter(
      (order) =>
        (isSold(order) || isRefunded(order)) &&
        isFound(order) &&
        isReserved(orderTime(order)) &&
        counts(order) &&
        isEarned(order) &&
        (!goods_id || order.lines.some(({ sku }) => sku.goods.goods_id === Number(goods_id))),
    )
    .reverse()
}

/**
 * Status 0 skips the comparison, so the first number counts all orders. Three orders with the
 * settlements 1, 1 and 3 give [3, 2, 0, 1].
 */
const countsOf = (orders: Order[]) =>
  [0, 1, 2, 3].map((status) => orders.filter((order) => !status || settlementOf(order) === status).length)

/** A page of the orders with the requested settlement, and the number and sum of all sales among them. */
function pageFor<Row>(
  orders: Order[],
  fields: Call<{ status: Settlement; page: number; page_size: number }>['fields'],
  recordOf: (order: Order) => Row,
) {
  // A missing or unreadable status becomes 0, which keeps orders of all settlements.
  const status = Number(fields.status) || 0
  const found = orders.filter((order) => !status || settlementOf(order) === status)
  // Orders that fail `isSold` stay in the page but not in the totals: four sales and one refunded
  // order make a list of five with a `total_count` of 4.
  const sales = found.filter(isSold)
  // The page is spread first, so the two totals below win over fields of the same name.
  return {
    ...staffPageOf(found, fields, recordOf),
    total_count: sales.length,
    sum_money: formatCents(moneyOf(sales)),
  }
}

/** In seconds; NaN without a time. */
const secondsAt = (time = '') => new Date(time.replace(' ', 'T')).getTime() / 1000

/**
 * The time in which a customer was held: from the reservation until it was cancelled or ran out,
 * whichever came first. Without any times it runs from 0 to Infinity.
 */
function reservedIn({ appointment_time, cancel_time, untie_time }: Partial<ReservationTimes>): Span {
  // A blank time gives NaN, and a single NaN would make the minimum NaN too. With a cancel time of
  // 1,000 and no `untie_time`, the minimum of 1,000 and Infinity is 1,000.
  const ends = [cancel_time, untie_time].map((time) => secondsAt(time) || Infinity)
  return { from: secondsAt(appointment_time) || 0, to: Math.min(...ends) }
}

const salesmanFilter = ({ fields }: Call<{ customername: string } & ReservationTimes>): Filter => ({
  ...fields,
  customer: fields.customername,
  reserved: reservedIn(fields),
})

/**
 * Sets no `reserved`, so `ordersFor` skips the check of the reservation time for the agency.
 */
const agencyFilter = ({ fields }: Call<{ salesman_name: string; keyword: string }>): Filter => ({
  ...fields,
  salesman: fields.salesman_name,
  customer: fields.keyword,
})

/**
 * What all lists show of an order and its lines. They leave out what salesmen above the level `highest` earn, as nobody
 * sees the earnings of a superior.
 */
function recordsFor(order: Order, shop: ShopState, highest: Level) {
  const earners = earnersOf(shop, order)
  // A higher position has a lower number. With `highest` 2, levels 2 and 3 are shown, and level 1
  // gives undefined just like a level without a salesman.
  const earnerIn = (line: OrderLine, level: Level) =>
    level >= highest && earners[level]
      ? { name: earners[level].nickname, money: formatCents(commissionOf(line, level)) }
      : undefined
  const { delivery_money } = order.money
  // Lines paid with 1,000 and 2,500 cents and a delivery of 600 give 3,500 for the goods and 4,100
  // in total.
  const goods = sum(order.lines.map(({ paid }) => paid))
  return {
    earners,
    // Stays in cents, as one route formats it and the other divides it by 100. A hidden or empty
    // level counts as 0.
    earned: (level: Level) => (earners[level] && level >= highest ? orderCommission(order, level) : 0),
    record: {
      order_no: order.order_no,
      order_status_name: statusOf(order).name,
      mobile: order.buyer.mobile,
      pay_money: formatCents(goods),
      delivery_money: formatCents(delivery_money),
      total_pay_money: formatCents(goods + delivery_money),
    },
    // The routes destructure this method from the result, so it must not rely on `this`.
    lineRecord(line: OrderLine) {
      const [one, two, three] = ([1, 2, 3] as const).map((level) => earnerIn(line, level))
      return {
        order_goods_id: line.order_goods_id,
        goods_name: line.sku.goods.name,
        promotion_label: line.offer,
        num: line.num,
        real_goods_money: formatCents(line.paid),
        one_salesman_name: one?.name,
        one_commission: one?.money,
        two_salesman_name: two?.name,
        two_commission: two?.money,
        three_salesman_name: three?.name,
        three_commission: three?.money,
      }
    },
    lineStatus: (line: OrderLine) => (unitsLeft(line) ? statusOf(order).name : '已退款'),
  }
}

export const orderRoutes = [
  on(salesmanOrderCount, (call) =>
    ok(countsOf(ordersFor(call.shop, salesmanFor(call), salesmanFilter(call)))),
  ),

  on(salesmanOrderPage, (call) => {
    const { shop, fields } = call
    // Decides which earnings are visible, while `salesmanFor` decides whose orders are listed. The
    // two are asked for separately.
    const viewer = staffMember(call)
    // An agent gets level 1 and so sees all earnings. Only other staff are looked up in the
    // positions.
    const level = viewer.role === 'agent' ? 1 : shop.staff.positionOf(viewer).level
    const orders = ordersFor(shop, salesmanFor(call), salesmanFilter(call))
    return ok(
      pageFor(orders, fields, (order) => {
        // `earners` isn't cut by level. Naming the salesman of level 3 is fine for all viewers, as
        // nobody of that level is above them.
        const { record, earners, earned, lineRecord, lineStatus } = recordsFor(order, shop, level)
        return {
          ...record,
          nickname: order.buyer.nickname,
          three_salesman_name: earners[3]?.nickname,
          login_level: level,
          one_commission: formatCents(earned(1)),
          two_commission: formatCents(earned(2)),
          three_commission: formatCents(earned(3)),
          created_at: timeStampTurnTime(orderTime(order)),
          salesmanOrder: order.lines.map((line) => ({
            ...lineRecord(line),
            goods_image: pictureOf(line.sku),
            attr: attributesOf(line.sku),
            status_name: lineStatus(line),
          })),
        }
      }),
    )
  }),

  on(agencyOrderCount, (call) => ok(countsOf(ordersFor(call.shop, agent(call), agencyFilter(call))))),

  on(agencyOrderPage, (call) => {
    const { shop, fields } = call
    return ok(
      pageFor(ordersFor(shop, agent(call), agencyFilter(call)), fields, (order) => {
        // Level 1 hides nothing from the agency. The salesman named is the lowest one present, and
        // the totals are plain numbers in yuan: 1,250 cents become 12.5.
        const { record, earners, earned, lineRecord, lineStatus } = recordsFor(order, shop, 1)
        return {
          ...record,
          name: order.buyer.nickname,
          salesman_name: (earners[3] ?? earners[2] ?? earners[1])?.nickname,
          total_one_commission: earned(1) / 100,
          total_two_commission: earned(2) / 100,
          total_three_commission: earned(3) / 100,
          create_time: timeStampTurnTime(orderTime(order)),
          orderGoods: order.lines.map((line) => ({
            ...lineRecord(line),
            sku_image: pictureOf(line.sku),
            goods_attr: JSON.stringify(attributesOf(line.sku)),
            delivery_status_name: lineStatus(line),
          })),
        }
      }),
    )
  }),
]
