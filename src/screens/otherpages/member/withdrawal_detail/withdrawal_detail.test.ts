/*
 * Opens the details with one prepared reply at a time. The first test compares the whole text, so
 * a row for a missing field would make it fail. The second checks that the number of the
 * withdrawal can be copied.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import WithdrawalDetail from './withdrawal_detail.vue'

/**
 * Seconds for an hour of 5 March 2026; month 2 is March, so `at(9)` is shown as 2026-03-05
 * 09:00:00.
 */
const at = (hour: number) => new Date(2026, 2, 5, hour).getTime() / 1000
const sums = { apply_money: '100.00', service_money: '0.50', money: '99.50', apply_time: at(9) }

test.each([
  [
    { ...sums, status: 0, status_name: '待审核' },
    '￥100.00待审核手续费：￥0.50到账金额：￥99.50申请时间：2026-03-0509:00:00',
  ],
  [
    { ...sums, status: 2, status_name: '已转账', payment_time: at(10) },
    '￥100.00已转账手续费：￥0.50到账金额：￥99.50申请时间：2026-03-0509:00:00转账时间：2026-03-0510:00:00',
  ],
  [
    { ...sums, status: -1, status_name: '已拒绝', refuse_reason: '户名不一致' },
    '￥100.00已拒绝拒绝原因：户名不一致申请时间：2026-03-0509:00:00',
  ],
  [{ apply_time: at(9) }, '申请时间：2026-03-0509:00:00'],
])('a withdrawal only says what is true of it (%#)', async (withdrawal, shown) => {
  const { text } = openScreen(
    WithdrawalDetail,
    '/otherpages/member/withdrawal_detail/withdrawal_detail?id=1',
    {
      'memberwithdraw/detail': withdrawal,
    },
  )
  await expect.poll(text).toBe(shown)
})

test('the number of a withdrawal can be copied for the shop’s service', async () => {
  const { page, shows } = openScreen(
    WithdrawalDetail,
    '/otherpages/member/withdrawal_detail/withdrawal_detail?id=1',
    { 'memberwithdraw/detail': { id: 1, withdraw_no: 'TX7', account_number: '6200 0101' } },
  )
  await shows('提现单号：TX7')
  // Rows count only if they hold a button, so a copy button beside `account_number` would add an
  // entry and fail.
  const copied = [...page.querySelectorAll('dl > div')].filter((row) => row.querySelector('button'))
  expect(copied.map(({ textContent }) => textContent.replace(/\s+/g, ''))).toEqual(['提现单号：TX7复制'])
})
