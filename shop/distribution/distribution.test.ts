// @vitest-environment node
import { expect, test } from 'vitest'
import { completeOrder } from '../orders/moves.ts'
import type { Order } from '../orders/order.ts'
import { createShop } from '../shop.ts'
import { accountOf, bookingsOf } from './account.ts'
import { wholeTeamOf } from './team.ts'
import { checkAmount, withdraw } from './withdrawals.ts'

/**
 * The tests share this one shop, so orders and withdrawals made in one test are still there in the
 * next.
 */
const { state } = createShop()

function distributor(username: string) {
  const found = state.distribution.distributors.find(({ member }) => member.username === username)
  if (!found) throw new Error(`${username} is no distributor`)
  return found
}

/** What a distributor gets for an order, in cents. */
const earned = (username: string, order: Order) =>
  bookingsOf(state, distributor(username))
    .filter((booking) => booking.order === order)
    .map(({ type, amount }) => [type, amount])

/** A purchase of 100 yuan. 惠民诊所 brought the buyer to the shop, 济仁诊所 brought 惠民诊所, and 康宁大药房 brought 济仁诊所. */
function completedOrder(): Order {
  const like = state.orders.of(111).find(({ status }) => status === 'completed')
  const [line] = like?.lines ?? []
  if (!like || !line) throw new Error('nothing ordered')
  // The copy has its own events, lines and refunds, so neither completing it nor adding a refund
  // changes the order it is taken from. It starts as shipped because completeOrder makes the last
  // move.
  const order: Order = {
    ...like,
    order_id: state.orders.all.length + 1,
    order_no: 'DD1',
    status: 'shipped',
    events: [{ status: 'unpaid', time: Math.floor(Date.now() / 1000) }],
    lines: [{ ...line, num: 10, paid: 10_000, refunds: [] }],
  }
  state.orders.all.push(order)
  completeOrder(state, order)
  return order
}

test('a completed order pays three distributors by their levels, and a refund takes its part back', () => {
  const order = completedOrder()
  // Of 10,000 cents, 300, 150 and 100 are rates of 3, 1.5 and 1 percent, from the distributor
  // nearest to the buyer upwards.
  expect(earned('kh109', order)).toEqual([['order', 300]])
  expect(earned('jiren', order)).toEqual([['order', 150]])
  expect(earned('kangning', order)).toEqual([['order', 100]])
  expect(earned('kh107', order)).toEqual([])

  // The refund is dated a minute ahead because only refunds later than the completion are booked;
  // one in the same second would be left out.
  order.lines[0]?.refunds?.push({
    refund_no: '',
    reason: '',
    remark: '',
    points: 0,
    returnsGoods: true,
    status: 'refunded',
    num: 4,
    amount: 4000,
    log: [{ isCustomer: false, time: Date.now() / 1000 + 60, action: '', desc: '' }],
  })
  // With 4,000 refunded, 1 percent of the remaining 6,000 is 60, so the refund books 60 - 100 =
  // -40. The order's booking stays at 100, and the newer one comes first.
  expect(earned('kangning', order)).toEqual([
    ['refund', -40],
    ['order', 100],
  ])
})

test('commission can’t be withdrawn twice', () => {
  const kangning = distributor('kangning')
  const { available } = accountOf(state, kangning)
  // One cent above the limit is refused, while exactly the available amount passes.
  expect(() => checkAmount(state, kangning, available + 1)).toThrow('提现金额超出可提现金额')
  checkAmount(state, kangning, available)
  withdraw(state, kangning, available)
  // A withdrawal lowers the account as soon as it is asked for, before anybody pays it, so the
  // same amount no longer fits.
  expect(() => checkAmount(state, kangning, available)).toThrow('提现金额超出可提现金额')
})

test('a team includes customers whom other members of the team have brought', () => {
  const ids = (username: string) =>
    wholeTeamOf(state, distributor(username).member).map(({ member_id }) => member_id)
  // Customer 111 is three steps below kangning, so counting only those brought directly would fail
  // here.
  expect(ids('kangning')).toContain(111)
  expect(ids('jiren')).not.toContain(101)
  expect(ids('jiren')).not.toContain(106)
})
