/*
 * Shows four entries of a commission account and compares each row's text together with whether
 * its amount is highlighted. Both have to follow the sign of the money, whatever the type of the
 * entry.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import CommissionLedger from './CommissionLedger.vue'

test('only what was earned has a plus and stands out', async () => {
  // Months count from 0, so 2 is March. The date is built in local time, which keeps the expected
  // 09:07:02 true in any time zone, and is divided by 1000 because the shop sends seconds.
  const create_time = new Date(2026, 2, 5, 9, 7, 2).getTime() / 1000
  const { page } = openScreen(CommissionLedger, '/otherpages/fenxiao/bill/bill', {
    'account/page': {
      list: [
        { id: 1, type: 'order', type_name: '订单佣金', account_no: 'A1', create_time, money: '3.00' },
        { id: 2, type: 'withdraw', type_name: '佣金提现', account_no: 'A2', create_time, money: '-3.00' },
        { id: 3, type: 'return', type_name: '提现退回', account_no: 'A2', create_time, money: '3.00' },
        { id: 4, type: 'order', type_name: '佣金更正', account_no: 'A1', create_time, money: '-0.50' },
      ],
    },
  })
  const rows = () =>
    [...page.querySelectorAll('li')].map((row) => [
      row.textContent.replace(/\s+/g, ''),
      row.querySelector('[class*=--gained]') !== null,
    ])
  // The last entry is an order like the first, but its -0.50 gets no highlight. The returned
  // payout of 3.00 does.
  await expect.poll(rows).toEqual([
    ['订单佣金账单编号:A12026-03-0509:07:02+3.00', true],
    ['佣金提现账单编号:A22026-03-0509:07:02-3.00', false],
    ['提现退回账单编号:A22026-03-0509:07:02+3.00', true],
    ['佣金更正账单编号:A12026-03-0509:07:02-0.50', false],
  ])
})
