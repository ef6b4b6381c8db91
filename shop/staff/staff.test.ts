// @vitest-environment node
import { expect, test } from 'vitest'
import { createShop } from '../shop.ts'
import { moneyOf, salesOf } from './sales.ts'
import { progressOf } from './tasks.ts'

const { state, fetch } = createShop()

function memberOf(username: string) {
  const member = state.members.find((other) => other.username === username)
  if (!member) throw new Error(`no member ${username}`)
  return member
}

async function codeFor(username: string, path: string) {
  const body = new URLSearchParams({ token: state.logIn(memberOf(username)) })
  const reply: { code: number } = await (
    await fetch(new Request(`http://shop${path}`, { method: 'POST', body }))
  ).json()
  return reply.code
}

const data = '/staff/api/Salesman/myData'
const orders = '/api/order/lists'

test.each([
  ['heshuting', `${data}?salesman_id=15`, 0],
  ['quanguo', `${data}?salesman_id=15`, 0],
  ['linxiao', `${data}?salesman_id=18`, -1],
  ['zhouzimo', `${data}?salesman_id=15`, -1],
  ['kangning', data, -1],
  ['heshuting', `${orders}?member_id=101`, 0],
  ['linjiayi', `${orders}?member_id=101`, -1],
  ['kangning', `${orders}?member_id=104`, -1],
  ['heshuting', '/staff/api/salesman/getSalesmanCommissionCount', -1],
])('%s asks %s and gets code %i', async (username, path, code) => {
  expect(await codeFor(username, path)).toBe(code)
})

test('a manager’s sales are those of his team', () => {
  const team = state.staff.teamOf(memberOf('zhaomingyuan'))
  expect(team.map(({ username }) => username)).toEqual(['linxiao', 'linjiayi'])
  const sum = team.reduce((money, salesman) => money + moneyOf(salesOf(state, salesman)), 0)
  expect(moneyOf(salesOf(state, memberOf('zhaomingyuan')))).toBe(sum)
})

test('a closed order no longer counts for a task', () => {
  const salesman = memberOf('linxiao')
  const [order] = salesOf(state, salesman)
  const task = state.tasks.find(({ type }) => type === 1)
  if (!order || !task) throw new Error('nothing sold')
  const { done } = progressOf(state, salesman, task)
  order.status = 'closed'
  expect(progressOf(state, salesman, task).done).toBe(done - order.money.order_money)
})
