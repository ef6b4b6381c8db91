/*
 * Loads the statistics page once at startup and answers its request with two lists: sales for each
 * of the last twelve months and the ten customers with the highest sales. Both are sums over one
 * `salesOf` list, so unpaid, closed and fully refunded orders count in neither.
 */
import { readFileSync } from 'node:fs'
import { endpoint } from '../../src/services/endpoint.ts'
import { monthName } from '../../src/services/time.ts'
import { ok, on } from '../protocol.ts'
import { staffMember } from './access.ts'
import { isIn, lastMonths, moneyOf, monthsBetween, orderTime, salesOf } from './sales.ts'

/** The shop's own page with a salesman's sales, which the app shows in a frame. */
export const saleStatisticsPage = readFileSync(new URL('./saleStatistics.html', import.meta.url), 'utf8')

interface Sum {
  name: string
  /** In yuan. */
  money: number
}
const sums: Sum[] = []
const saleStatistics = endpoint('/staff/api/Salesman/saleStatistics', {
  data: { months: sums, customers: sums },
})

/** The data that the page loads. */
export const saleStatisticsRoute = on(saleStatistics, (call) => {
  const staff = staffMember(call)
  const sales = salesOf(call.shop, staff)
  // Months without sales stay in the list. In March 2026 it runs from 2026-03 back to 2025-04.
  const months = lastMonths(12).map((month) => {
    const isInMonth = isIn(monthsBetween(month))
    const orders = sales.filter((order) => isInMonth(orderTime(order)))
    return { name: monthName(month), money: moneyOf(orders) / 100 }
  })
  // These are the present customers, so sales to one who has left count in the months but not
  // here.
  const customers = call.shop.staff
    .visibleTo(staff)
    .customers.map((customer) => ({
      name: customer.nickname,
      money: moneyOf(sales.filter(({ buyer }) => buyer === customer)) / 100,
    }))
    .sort((one, other) => other.money - one.money)
  return ok({ months, customers: customers.slice(0, 10) })
})
