/*
 * Opens the two payout screens, Reward and Brokerage, on canned answers keyed by request path, and
 * checks what a salesman reads and what is sent. open() logs in, builds the answers and mounts a
 * view; the tests then tap through the page and compare the fields sent to Withdrawal/apply. By
 * default that request is refused, so a payout gets as far as the success notice and the next
 * screen just where a test puts another answer in place first.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Brokerage from './brokerage.vue'
import Reward from './reward.vue'

/** Opens a payout with this default account. */
function open(account: object, errMsg = '', view: Component = Reward) {
  beginLogin('token')
  // Storage outlives a single test, so it is emptied to keep one test's login from reaching the
  // next.
  onTestFinished(() => localStorage.clear())
  const answers: Record<string, object> = {
    'Withdrawal/info': { withdrawal_money: '100.00', errMsg, config: { min: 10, max: 20_000, rate: 1 } },
    'memberbankaccount/defaultinfo': account,
    'member/info': { member_id: 7 },
    withdrawalList: { data: [] },
    'Withdrawal/apply': { code: -1, message: '提现已暂停' },
  }
  // Hands back the very object the screen was opened with, so a test can still exchange an answer
  // afterwards.
  return { ...openScreen(view, '/subcontractingPages/cashOut/reward', answers), answers }
}

const none = { code: -1, message: '没有账户' }
const bank = { withdraw_type: 'bank', bank_account: '6200' }

test.each([
  ['without an account', none, '', '没有账户无法提现'],
  ['outside the days for it', bank, '每月10号可提现', '每月10号可提现'],
  ['at any other time', bank, '', undefined],
])('a salesman %s reads whether anything can be paid out', async (_, account, errMsg, obstacle) => {
  const { shows, page } = open(account, errMsg)
  // The preset amount is too small.
  await shows('输入金额小于最小可提现金额¥10')
  // Without an obstacle on the page this gives undefined, which is what the third row expects; an
  // empty element would give '' and fail.
  const shown = () => page.querySelector('.payout-form__obstacle')?.textContent
  await expect.poll(shown).toBe(obstacle)
  // The obstacle takes the place of the button: with one there is no button, without one there is
  // exactly one.
  expect(page.querySelectorAll('.payout-form > .button')).toHaveLength(obstacle ? 0 : 1)
})

// The WeChat row has no account number: the page shows 微信默认钱包 in its place, yet account_number is
// still sent as '' and applet_type becomes '1'.
test.each([
  ['bank', '6200', '6200', '0'],
  ['alipay', '13800000015', '13800000015', '0'],
  ['wechatpay', '', '微信默认钱包', '1'],
])(
  'an amount goes to the account for %s that the salesman reads',
  async (withdraw_type, bank_account, text, applet_type) => {
    const { shows, tap, sentTo } = open({ withdraw_type, bank_account, realname: '林晓' })
    await shows(`提现到 ${text}`)
    await tap('全部提现')
    await tap('提现')
    const to = { transfer_type: withdraw_type, account_number: bank_account, realname: '林晓', applet_type }
    // The 100.00 that can be paid out is sent as '100'. The array has to match in length too, so a
    // second request would fail the test.
    await expect.poll(() => sentTo('Withdrawal/apply')).toMatchObject([{ ...to, apply_money: '100' }])
  },
)

test.each([
  ['rewards', Reward, 'reward', '提现奖励金额', '可提现奖励金额：¥100.00'],
  ['commission', Brokerage, 'order', '提现', '可提现：¥100.00'],
])('%s are paid out and listed by themselves', async (_, view, kind, heading, available) => {
  const { shows, tap, sentTo, page } = open(bank, '', view)
  await shows(available)
  expect(page.querySelector('h2')?.textContent).toBe(heading)
  await tap('全部提现')
  await tap('提现')
  await expect.poll(() => sentTo('Withdrawal/apply')).toMatchObject([{ type: `${kind}_withdraw` }])
  // The limits are asked for by the bare kind, such as 'reward', while the payout and the list of
  // payouts use 'reward_withdraw'.
  expect(sentTo('Withdrawal/info')[0]).toMatchObject({ type: kind })
  await tap('提现明细')
  await expect.poll(() => topScreen.value.query).toEqual({ type: `${kind}_withdraw` })
})

test('a salesman whose payout was accepted reads so, and gets back to the centre', async () => {
  const { tap, answers } = open(bank)
  // Has to happen before 提现 is tapped, or the request would still meet the default refusal.
  answers['Withdrawal/apply'] = { code: 0, data: {} }
  await tap('全部提现')
  await tap('提现')
  await expect.poll(() => notice.title).toBe('提现申请成功')
  await expect.poll(() => topScreen.value.path).toBe('/subcontractingPages/business/business')
})
