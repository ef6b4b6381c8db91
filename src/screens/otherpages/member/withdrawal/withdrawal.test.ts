/*
 * Feeds the list one full and one sparse withdrawal, then follows a tap on the second to the
 * details of its `id`.
 */
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import Withdrawal from './withdrawal.vue'

test('each withdrawal says what the shop knows of it, and leads to its details', async () => {
  // The shop's times are in seconds, so the milliseconds are divided by 1000. Month 2 is March,
  // hence 2026-03-05 in the expected text.
  const apply_time = new Date(2026, 2, 5, 9, 7, 2).getTime() / 1000
  const { page } = openScreen(Withdrawal, '/otherpages/member/withdrawal/withdrawal', {
    'memberwithdraw/page': {
      list: [
        { id: 31, transfer_type_name: '银行卡', apply_money: '100.00', apply_time, status_name: '待审核' },
        { id: 32, apply_time, status_name: '已转账' },
      ],
    },
  })
  const records = () => [...page.querySelectorAll<HTMLElement>('.withdrawal-record')]
  await expect
    .poll(() => records().map(({ textContent }) => textContent.replace(/\s+/g, '')))
    .toEqual(['提现到银行卡2026-03-0509:07:02￥100.00待审核', '提现2026-03-0509:07:02已转账'])
  records()[1]?.click()
  await expect
    .poll(() => formatAddress(topScreen.value))
    .toBe('/otherpages/member/withdrawal_detail/withdrawal_detail?id=32')
})
