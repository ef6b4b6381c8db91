/*
 * Checks when commission can be paid out and what is sent. The form offers the withdrawable amount
 * without any typing, compares it with the minimum from the settings and with the account, and
 * either names a reason or sends the request. Settings that are refused close the form, while
 * settings that are lost leave it open.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import CommissionPayout from './CommissionPayout.vue'

// The minimum is 10 and the account holds 2,000,000.00. So 9.99 is too little, 10.00 is just
// enough, and 2,000,000.01 is one cent too much.
test.each([
  ['0.00', '请输入提现金额', false],
  ['9.99', '提现金额小于最低提现金额', true],
  ['10.00', '', true],
  ['1,234,567.80', '', true],
  ['2,000,000.01', '提现金额超出可提现金额', true],
])('commission of %s can be withdrawn unless there is a reason: %j', async (money, reason, isPrimary) => {
  // The notice outlives a test, so the text of the case before could otherwise pass for this one.
  notice.title = ''
  const { control, shows, tap, sentTo } = openScreen(
    CommissionPayout,
    '/otherpages/fenxiao/withdraw_apply/withdraw_apply',
    {
      'fenxiao/detail': { fenxiao_id: 1, account: '2,000,000.00', avaliable_withdraw_money: money },
      'config/withdraw': { withdraw: '10' },
      'withdraw/page': { list: [] },
      'withdraw/apply': { code: -1, message: '今日提现已满' },
    },
  )
  await shows('最小提现金额为￥10.00')
  // At 0.00 the button looks inactive, but a tap still has to give the reason.
  expect((await control('提现到余额')).classList.contains('button--primary')).toBe(isPrimary)
  await tap('提现到余额')
  await expect.poll(() => notice.title).toBe(reason || '今日提现已满')
  // With a reason, nothing may be sent. Otherwise the separators are taken out, so 1,234,567.80
  // goes out as 1234567.80.
  expect(sentTo('withdraw/apply').map((sent) => sent.money)).toEqual(reason ? [] : [money.replace(/,/g, '')])
})

test('on other days, a distributor reads when commission can be withdrawn', async () => {
  const { page, shows } = openScreen(CommissionPayout, '/otherpages/fenxiao/withdraw_apply/withdraw_apply', {
    'fenxiao/detail': { fenxiao_id: 1, config: { fenxiao_start: 5, fenxiao_end: 9 } },
    'config/withdraw': { code: -1, message: '今日不可提现' },
  })
  await shows('每月5号到9号可提现')
  // The days take the place of the button, so there is nothing to tap.
  expect(page.querySelector('form .button')).toBeNull()
})

test('while the settings can’t be loaded, a distributor can still withdraw', async () => {
  const { tap, sentTo } = openScreen(CommissionPayout, '/otherpages/fenxiao/withdraw_apply/withdraw_apply', {
    'fenxiao/detail': { fenxiao_id: 1, account: '50.00', avaliable_withdraw_money: '40.00' },
    'config/withdraw': () => Promise.reject(new Error('lost')),
    'withdraw/page': { list: [] },
    'withdraw/apply': { code: -1, message: '今日提现已满' },
  })
  await expect.poll(() => sentTo('config/withdraw').length).toBeGreaterThan(0)
  // The app needs a moment to notice that the answer is lost.
  await wait(50)
  await tap('提现到余额')
  // The amount is the withdrawable 40.00, not the 50.00 in the account.
  await expect.poll(() => sentTo('withdraw/apply')).toMatchObject([{ money: '40.00' }])
})
