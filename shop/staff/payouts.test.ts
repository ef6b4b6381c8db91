// @vitest-environment node
import { expect, test } from 'vitest'
import { createShop } from '../shop.ts'
import { payoutTotals, statementsOf, withdrawable } from './payouts.ts'

const account = { transfer_type: 'bank', realname: '林晓', account_number: '6200' }

function begin() {
  const { state, fetch } = createShop()
  const salesman = state.members.find(({ username }) => username === 'linxiao')
  if (!salesman) throw new Error('no salesman')
  const token = state.logIn(salesman)
  async function apply(fields: Record<string, string>): Promise<number> {
    const body = new URLSearchParams({ token, ...account, ...fields })
    const address = 'http://shop/staff/api/SalesmanWithdrawal/apply'
    const { code } = await (await fetch(new Request(address, { method: 'POST', body }))).json()
    return code
  }
  return { state, salesman, apply }
}

test('a statement is paid out once, and for what it is worth', async () => {
  const { state, salesman, apply } = begin()
  const open = statementsOf(state, salesman).find(({ status }) => status === 'open')
  const before = payoutTotals(state, salesman)
  const data = JSON.stringify([{ id: open?.id, money: '9999.00' }])
  expect([await apply({ data }), await apply({ data })]).toEqual([0, -1])
  expect(state.payouts.at(-1)).toMatchObject({ month: open?.month, amount: open?.amount })
  const { can, applied } = payoutTotals(state, salesman)
  expect([before.can - can, applied - before.applied]).toEqual([open?.amount, open?.amount])
})

test('an amount is taken from what the statements leave', async () => {
  const { state, salesman, apply } = begin()
  const apply_money = (withdrawable(state, salesman, 'order') / 100).toFixed(2)
  const amount = { type: 'order_withdraw', apply_money }
  expect([await apply(amount), await apply(amount)]).toEqual([0, -1])
  const open = statementsOf(state, salesman).find(({ kind, status }) => kind === 'order' && status === 'open')
  expect(await apply({ data: JSON.stringify([{ id: open?.id }]) })).toBe(-1)
})
