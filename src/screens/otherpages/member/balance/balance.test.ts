/*
 * Checks what the balance screen shows: the total with its two parts, and the buttons that the
 * shop's settings allow.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Balance from './balance.vue'

// The total is the sum of both parts. 0.10 and 0.20 have to read 0.30, where plain floating-point
// addition gives 0.30000000000000004.
test.each([
  [{ balance: '8.50', balance_money: '0.00' }, '8.50 可提现余额（元） 0.00 销退金额（元） 8.50'],
  [{ balance: '0.00', balance_money: '1000.50' }, '1000.50 可提现余额（元） 1000.50 销退金额（元） 0.00'],
  [{ balance: '0.10', balance_money: '0.20' }, '0.30 可提现余额（元） 0.20 销退金额（元） 0.10'],
])('a customer with %o reads how much that is', async (account, text) => {
  const { shows } = openScreen(Balance, '/otherpages/member/balance/balance', {
    'memberaccount/info': account,
  })
  await shows(`账户余额（元） ${text}`)
})

test.each([
  [1, 0, '充值记录充值'],
  [0, 1, '提现'],
  [1, 1, '充值记录提现充值'],
])(
  'a shop with recharges: %i, and withdrawals: %i, offers only those',
  async (recharge, withdrawal, offered) => {
    // With `isOn` held at true, only the two `is_use` replies differ between the cases.
    vi.spyOn(appState, 'isOn').mockReturnValue(true)
    const { text } = openScreen(Balance, '/otherpages/member/balance/balance', {
      'memberaccount/info': { balance: '1.00', balance_money: '2.00' },
      'memberrecharge/config': { is_use: recharge },
      'memberwithdraw/config': { is_use: withdrawal },
    })
    // The buttons follow this label, so the text after it has to match exactly, and an extra
    // button would fail the test.
    await expect.poll(() => text().split('余额明细')[1]).toBe(offered)
  },
)
