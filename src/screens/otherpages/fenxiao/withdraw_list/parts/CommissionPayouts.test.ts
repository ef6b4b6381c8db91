/*
 * Lists payouts of commission and filters them by state. The first test checks the words, colours
 * and amounts of three payouts, and the second checks that each tab sends its own status and has
 * its own words for an empty list.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import CommissionPayouts from './CommissionPayouts.vue'

test('payouts of the same minute are all listed, and the colours tell apart what has become of each', async () => {
  // All three payouts share this time and have no id. A list that told its rows apart by time
  // alone would mix them up.
  const create_time = new Date(2026, 2, 5, 9, 7).getTime() / 1000
  const { page, shows } = openScreen(CommissionPayouts, '/otherpages/fenxiao/withdraw_list/withdraw_list', {
    'withdraw/page': {
      list: [
        { create_time, status: 1, money: '20.00', real_money: '0.00', withdraw_rate_money: '0.10' },
        { create_time, status: 2, money: '30.00', real_money: '29.85', withdraw_rate_money: '0.15' },
        { create_time, status: -1, money: '40.00', real_money: '0.00', withdraw_rate_money: '0.00' },
      ],
    },
  })
  // The colour is read from the class name, as the part after the two hyphens.
  const states = () =>
    [...page.querySelectorAll('.status-tag')].map(({ textContent, className }) => [
      textContent.trim(),
      /--(\w+)/.exec(className)?.[1],
    ])
  await expect.poll(states).toEqual([
    ['待审核', 'orange'],
    ['已审核', 'green'],
    ['已拒绝', 'red'],
  ])
  await shows('￥20.00申请时间：2026-03-0509:07:00实际到账金额：0.00手续费：0.10待审核')
  // Of 30.00, a fee of 0.15 leaves 29.85. The payout that still waits shows 0.00 as received.
  await shows('￥30.00申请时间：2026-03-0509:07:00实际到账金额：29.85手续费：0.15已审核')
})

test('each state of payouts has its own list', async () => {
  const { tap, shows, sentTo } = openScreen(
    CommissionPayouts,
    '/otherpages/fenxiao/withdraw_list/withdraw_list',
    { 'withdraw/page': { list: [] } },
  )
  await shows('暂无提现记录')
  for (const [name, status] of [
    ['待审核', '1'],
    ['已拒绝', '-1'],
    ['已审核', '2'],
  ] as const) {
    await tap(name)
    await shows(`暂无${name}提现记录`)
    // Earlier requests stay in the record, so the last one is the one that belongs to this tab.
    await expect.poll(() => sentTo('withdraw/page').at(-1)).toMatchObject({ status })
  }
  await tap('全部')
  // 全部 is sent as status 0 rather than left out.
  await expect.poll(() => sentTo('withdraw/page').at(-1)).toMatchObject({ status: '0' })
})
