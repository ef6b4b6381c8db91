/*
 * Answers what a member of staff wants to know about customers' activity: totals for a period, who
 * is online, and lists of orders and visits. Each handler first settles whose work is asked for,
 * takes the customers or sales visible to that person, and then narrows them by time and keyword.
 * Money is summed in cents and formatted only for the answer.
 */
import {
  customerOrderNum,
  customerVisitNum,
  myData,
  onlineCustomerList,
  type ActivityFields,
} from '../../src/features/staff/activityContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { ok, on, type Call } from '../protocol.ts'
import { salesmanFor, staffMember } from './access.ts'
import { isCalled } from './customers.ts'
import {
  buyersOf,
  isIn,
  moneyOf,
  monthsBetween,
  orderTime,
  salesOf,
  staffPageOf,
  type Span,
} from './sales.ts'

/** The length of each period in days. */
const periods: Partial<Record<string, number>> = { 1: 7, 2: 30, 3: 183, 4: 365 }

/**
 * A missing or unknown period counts as 7 days. '2' gives 30 days, so the span starts 30 * 86,400
 * = 2,592,000 seconds ago. The end is left open.
 */
const untilNow = (timeType = ''): Span => ({
  from: Date.now() / 1000 - (periods[timeType] ?? 7) * 86_400,
  to: Infinity,
})

/** Whether a time is both in the chosen months and in the period up to now. */
function timesIn({ startTime, endTime, timeType }: Call<ActivityFields>['fields']) {
  // Both conditions must hold, so a month that lies before the period yields nothing, even though
  // it was chosen explicitly.
  const inMonths = isIn(monthsBetween(startTime, endTime || ''))
  const inPeriod = isIn(untilNow(timeType))
  return (time: number) => inMonths(time) && inPeriod(time)
}

/**
 * The picture is sent as headImg here, with a capital I, while the list of online customers sends
 * headimg.
 */
const nameRecord = ({ headimg, username, nickname }: Member) => ({ headImg: headimg, username, nickname })

/** When something happened last for each customer, the newest first. */
const byLast = <Row extends { last: number }>(rows: Row[]) =>
  rows.filter(({ last }) => last > 0).sort((one, other) => other.last - one.last)

export const activityRoutes = [
  on(myData, (call) => {
    const { shop, fields } = call
    const salesman = salesmanFor(call)
    const { customers, salesmen } = shop.staff.visibleTo(salesman)
    const span = untilNow(fields.timeType)
    const sales = salesOf(shop, salesman, span)
    const counts = isIn(span)
    // One number per customer, counting visits whose end falls in the span. For [3, 0, 2] the
    // answer has 5 visits by 2 customers, since the last field counts only the numbers above zero.
    const visits = customers.map((customer) => shop.visits.of(customer).filter(({ to }) => counts(to)).length)
    return ok({
      customer_num: customers.length,
      sales_num: formatCents(moneyOf(sales)),
      customer_visit_num: visits.reduce((sum, number) => sum + number, 0),
      online_customer_num: customers.filter(shop.visits.isOnline).length,
      appointment_num: shop.pool.madeBy(salesmen).length,
      order_num: sales.length,
      two_customer_visit_num: visits.filter(Boolean).length,
    })
  }),

  on(onlineCustomerList, (call) => {
    // Takes no salesman_id into account: the list is for whoever is logged in.
    const { customers } = call.shop.staff.visibleTo(staffMember(call))
    return ok(
      customers
        .filter(call.shop.visits.isOnline)
        .map(({ headimg, nickname, username }) => ({ headimg, nickname, username })),
    )
  }),

  on(customerOrderNum, (call) => {
    const salesman = salesmanFor(call)
    const counts = timesIn(call.fields)
    const sales = salesOf(call.shop, salesman).filter((order) => counts(orderTime(order)))
    // The buyers come from the sales left after the time filter, and the keyword then narrows the
    // buyers. Customers with the most orders come first.
    const found = buyersOf(sales)
      .filter(isCalled(call.fields.keyword))
      .map((customer) => ({ customer, orders: sales.filter(({ buyer }) => buyer === customer) }))
      .sort((one, other) => other.orders.length - one.orders.length)
    return ok(
      staffPageOf(found, call.fields, ({ customer, orders }) => ({
        ...nameRecord(customer),
        order_num: orders.length,
        order_money: formatCents(moneyOf(orders)),
      })),
    )
  }),

  on(customerVisitNum, (call) => {
    const { shop, fields } = call
    const salesman = salesmanFor(call)
    const counts = timesIn(fields)
    const sales = salesOf(shop, salesman)
    // Type '2' asks for visits; any other value, or none, asks for orders.
    const isOfVisits = fields.type === '2'
    const timesOf = (customer: Member) =>
      isOfVisits
        ? shop.visits.of(customer).map(({ to }) => to)
        : sales.filter(({ buyer }) => buyer === customer).map(orderTime)
    // The 0 stands for a customer with nothing in the chosen time, and byLast drops such rows.
    // Without it Math.max would return -Infinity for an empty list.
    const lastOf = (customer: Member) => Math.max(0, ...timesOf(customer).filter(counts))
    // For visits every visible customer is a candidate, for orders only those who have bought
    // something.
    const customers = isOfVisits ? shop.staff.visibleTo(salesman).customers : buyersOf(sales)
    const found = customers.filter(isCalled(fields.keyword))
    return ok(
      staffPageOf(
        byLast(found.map((customer) => ({ customer, last: lastOf(customer) }))),
        fields,
        ({ customer, last }) => ({
          ...nameRecord(customer),
          [isOfVisits ? 'login_time' : 'last_order_time']: timeStampTurnTime(last),
        }),
      ),
    )
  }),
]
