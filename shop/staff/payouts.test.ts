// @vitest-environment node
import { expect, test } from 'vitest'
import { createShop } from '../shop.ts'
import { payoutTotals, statementsOf, withdrawable } from './payouts.ts'

const account = { transfer_type: 'bank', realname: '林晓', account_number: '6200' }

/**
 * Gives each test its own shop with a logged-in salesman. `apply` returns only the reply's code, 0
 * when accepted and -1 when refused.
 */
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

test('a statement is paid out once, and for its own amount, whatever the request says', async () => {
  const { state, salesman, apply } = begin()
  const open = statementsOf(state, salesman).find(({ status }) => status === 'open')
  const before = payoutTotals(state, salesman)
  // The false `money` must have no effect: the payout is expected to carry the statement's own
  // amount.
  const data = JSON.stringify([{ id: open?.id, money: '9999.00' }])
  expect([await apply({ data }), await apply({ data })]).toEqual([0, -1])
  expect(state.payouts.at(-1)).toMatchObject({ month: open?.month, amount: open?.amount })
  const { can, applied } = payoutTotals(state, salesman)
  expect([before.can - can, applied - before.applied]).toEqual([open?.amount, open?.amount])
})

test('an amount is taken from the oldest statements', async () => {
  const { state, salesman, apply } = begin()
  // A function, as each payout changes what is open. Statements come newest first, so they are
  // reversed to begin with the oldest.
  const openOnes = () =>
    statementsOf(state, salesman)
      .filter(({ kind, status }) => kind === 'order' && status === 'open')
      .reverse()
  const [oldest, next] = openOnes()
  if (!oldest || !next) throw new Error('too little earned')
  // Takes 10 yuan more than the oldest statement holds. If that has 5,000 cents left, '60.00'
  // empties it and takes 1,000 from the next.
  const apply_money = ((oldest.left + 1_000) / 100).toFixed(2)
  expect(await apply({ type: 'order_withdraw', apply_money })).toBe(0)
  const byAmount = state.payouts.at(-1)
  expect(openOnes()[0]).toMatchObject({ id: next.id, amount: next.amount, left: next.left - 1_000 })

  expect(await apply({ data: JSON.stringify([{ id: next.id }]) })).toBe(0)
  expect(state.payouts.at(-1)?.amount).toBe(next.left - 1_000)
  expect(withdrawable(state, salesman, 'order')).toBe(0)
  // 10 yuan is the minimum itself, so the refusal comes from the empty balance.
  expect(await apply({ type: 'order_withdraw', apply_money: '10' })).toBe(-1)

  // A refused payout no longer counts as taken, so its whole amount is open again, while the later
  // payout still stands.
  if (byAmount) byAmount.status = 'refused'
  expect(withdrawable(state, salesman, 'order')).toBe(oldest.left + 1_000)
})
