// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { formatCents, toCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import { applyFor } from '../orders/refund/life.ts'
import { createShop } from '../shop.ts'
import { regions } from './positions.ts'
import { regionRecord } from './regionSales.ts'
import { isIn, moneyOf, monthsBetween, orderTime, salesOf } from './sales.ts'
import { progressOf } from './tasks.ts'

let { state, fetch } = createShop()
// The tests change orders and members in place, so each one gets a shop of its own.
beforeEach(() => {
  ;({ state, fetch } = createShop())
})

function memberOf(username: string) {
  const member = state.members.find((other) => other.username === username)
  if (!member) throw new Error(`no member ${username}`)
  return member
}

/**
 * Posts as this member with a new login. The token goes in the body, the other fields in the query
 * of the path.
 */
async function ask(username: string, path: string) {
  const body = new URLSearchParams({ token: state.logIn(memberOf(username)) })
  return (await fetch(new Request(`http://shop${path}`, { method: 'POST', body }))).json()
}

const data = '/staff/api/Salesman/myData'
const orders = '/api/order/lists'

// A `salesman_id` is 900 plus the member id: 915 stands for member 15, and 918 for member 18, to
// whom 15 reports. The order lists take plain member ids. Code 0 is expected where the data may be
// seen, -1 where it may not.
test.each([
  ['heshuting', `${data}?salesman_id=915`, 0],
  ['quanguo', `${data}?salesman_id=915`, 0],
  ['linxiao', `${data}?salesman_id=918`, -1],
  ['zhouzimo', `${data}?salesman_id=915`, -1],
  ['kangning', data, -1],
  ['heshuting', `${orders}?member_id=101`, 0],
  ['linjiayi', `${orders}?member_id=101`, -1],
  ['kangning', `${orders}?member_id=104`, -1],
  ['heshuting', '/staff/api/salesman/getSalesmanCommissionCount', -1],
])('%s asks %s and gets code %i', async (username, path, code) => {
  expect(await ask(username, path)).toMatchObject({ code })
})

test('a manager’s sales are those of the team', () => {
  const team = state.staff.teamOf(memberOf('zhaomingyuan'))
  expect(team.map(({ username }) => username)).toEqual(['linxiao', 'linjiayi'])
  const sum = team.reduce((money, salesman) => money + moneyOf(salesOf(state, salesman)), 0)
  // `salesOf` covers the manager as well as the team, so the sums agree only while the manager has
  // sold nothing personally.
  expect(moneyOf(salesOf(state, memberOf('zhaomingyuan')))).toBe(sum)
})

test('a closed order no longer counts for a task', () => {
  const salesman = memberOf('linxiao')
  // Sales come newest first, so this is the latest one.
  const [order] = salesOf(state, salesman)
  const month = order && timeStampTurnTime(orderTime(order)).slice(0, 7)
  const task = state.tasks.find((each) => each.type === 1 && each.month === month)
  if (!order || !task) throw new Error('nothing sold')
  // The progress must be read before the order is closed, to have something to compare with.
  const { done } = progressOf(state, salesman, task)
  const money = moneyOf([order])
  // `isSold` rejects closed orders, so progress that is worked out anew must fall by exactly the
  // money of this order.
  order.status = 'closed'
  expect(progressOf(state, salesman, task).done).toBe(done - money)
})

test('the rows of a month’s sales add up to the progress of its task, without refunded goods', async () => {
  const salesman = memberOf('linxiao')
  // With a second line the order remains a sale after the refund. If nothing were left of it,
  // `isRefunded` would drop the whole order and the row would vanish.
  const sold = salesOf(state, salesman).find(({ lines }) => lines.length > 1)
  const [line] = sold?.lines ?? []
  const task = state.tasks.find(
    ({ type, month }) => type === 1 && sold && isIn(monthsBetween(month))(orderTime(sold)),
  )
  if (!sold || !line || !task) throw new Error('nothing sold')
  const application = { num: line.num, returnsGoods: false, reason: '', remark: '' }
  // All units of the line are refunded by setting the status directly, without going through the
  // steps in between.
  applyFor(sold, line, application).status = 'refunded'
  const rows = `/staff/api/Salesman/salesmanTaskOrder?time=${task.month}&page=1&page_size=100`
  const { data: list } = await ask('linxiao', rows)
  const shown: { real_goods_money: string }[] = list.data
  // The rows give yuan as text. They are added in cents, because fractions of yuan could add up
  // inexactly.
  const cents = shown.reduce((sum, { real_goods_money }) => sum + toCents(real_goods_money), 0)
  expect(progressOf(state, salesman, task).done).toBe(cents)
})

test('the orders of reserved customers are part of the lists and of the sums', async () => {
  const { data: sums } = await ask('linxiao', `${data}?timeType=1`)
  // Both requests need the same `timeType`, and the page must be large enough for all rows, or the
  // sums would cover different orders.
  const { data: list } = await ask(
    'linxiao',
    '/staff/api/Salesman/customerOrderNum?timeType=1&page=1&page_size=100',
  )
  const rows: { order_num: number }[] = list.data
  expect(rows.reduce((sum, { order_num }) => sum + order_num, 0)).toBe(sums.order_num)

  const salesman = memberOf('linxiao')
  const region = regions.find(({ name }) => name === '杭州城西')
  if (!region) throw new Error('no region')
  // This holds because member 15 is the only one placed in this region. It also needs at least one
  // sale, as `regionRecord` gives the number 0 rather than text when there is no money.
  expect(regionRecord(state, memberOf('quanguo'), region).total_money).toBe(
    formatCents(moneyOf(salesOf(state, salesman))),
  )
})

test('a salesman keeps the sales to a customer who has left', async () => {
  const salesman = memberOf('linxiao')
  const [customer] = state.staff.visibleTo(salesman).customers
  if (!customer) throw new Error('no customer')
  const orders = state.orders.of(customer.member_id)
  const longAgo = Math.floor(Date.now() / 1000) - 101 * 86_400
  // Only events of the last 101 days are moved back, older ones keep their time. Taking the
  // minimum never puts an earlier event after a later one.
  for (const { events } of orders) for (const event of events) event.time = Math.min(event.time, longAgo)
  const before = salesOf(state, salesman)
  // The answer isn't used. Handling the request is what makes the inactive customer leave, as
  // `visibleTo` goes by `parent_id` and not by time.
  await ask('linxiao', data)
  expect(state.staff.visibleTo(salesman).customers).not.toContain(customer)
  // For orders from before the customer left, `sellerOf` goes by `former`, so they stay with the
  // old salesman.
  expect(salesOf(state, salesman)).toEqual(before)
})
