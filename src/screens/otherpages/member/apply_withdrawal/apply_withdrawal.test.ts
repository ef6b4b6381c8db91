/*
 * Drives the withdrawal form: the sums that it shows, the amounts that it accepts, the account
 * that the money goes to, and the request that it sends. The limits and the balance come from one
 * reply and the account from another, so a test can vary each on its own. After a refusal, the
 * form has to load the balance again.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import ApplyWithdrawal from './apply_withdrawal.vue'

const config = { is_use: 1, min: '10', rate: '0' }

// Balances are cut to two decimals, not rounded: 12345678.567 gives 12345678.56, and 0.009 gives
// 0.00. Rounding up would offer more than there is.
test.each([
  ['12345678.567', '12345678.56'],
  ['100', '100.00'],
  ['0.009', '0.00'],
])('of a balance of %s, a customer can withdraw %s', async (balance_money, most) => {
  const { shows, tap, text, enter, control } = openScreen(
    ApplyWithdrawal,
    '/otherpages/member/apply_withdrawal/apply_withdrawal',
    { 'memberwithdraw/info': { config, member_info: { balance_money } } },
  )
  await shows(`可提现余额￥${most} 全部提现 最低提现金额￥10.00`)
  // The rate in `config` is '0', and a fee of nothing isn't mentioned.
  expect(text()).not.toContain('手续费')
  // While the account loads, its row already shows.
  await control('提现到')
  // Withdrawing everything has to replace an amount that was already typed, not just fill an empty
  // field.
  await enter('提现金额', '5')
  await tap('全部提现')
  const amount = await control('提现金额')
  expect(amount).toHaveProperty('value', most)
  // The customer can also type it.
  expect(Number(amount.getAttribute('maxlength'))).toBeGreaterThanOrEqual(most.length)
})

test('without a least amount, even a small pasted one is applied for', async () => {
  notice.title = ''
  const member_info = { balance_money: '20' }
  const { enter, control, tap, sentTo, shows } = openScreen(
    ApplyWithdrawal,
    '/otherpages/member/apply_withdrawal/apply_withdrawal',
    {
      'memberwithdraw/info': { config: { ...config, min: '0' }, member_info },
      'memberwithdraw/page': { list: [] },
      'memberwithdraw/apply': { code: -1, message: '今日提现已满' },
      'memberbankaccount/defaultinfo': {
        id: 5,
        realname: '周康宁',
        mobile: '13800000101',
        withdraw_type: 'bank',
        bank_account: '6200 0101',
        branch_bank_name: '示例银行',
      },
    },
  )
  // The account has to be loaded before the form is sent, since its name, number and bank are part
  // of the request.
  await control('提现到62000101')
  // The currency sign and the space are dropped, so '￥0.50 ' becomes '0.50'. With a least amount
  // of 0 it may be sent, though it is far below the 10 of `config`.
  await enter('提现金额', '￥0.50 ')
  expect(await control('提现金额')).toHaveProperty('value', '0.50')
  // The stub returns this same object, so the new balance can appear only if the screen asks for
  // it again.
  member_info.balance_money = '12'
  await tap('申请提现')
  await expect
    .poll(() => sentTo('memberwithdraw/apply'))
    .toMatchObject([
      {
        apply_money: '0.50',
        transfer_type: 'bank',
        realname: '周康宁',
        mobile: '13800000101',
        bank_name: '示例银行',
        account_number: '6200 0101',
      },
    ])
  await expect.poll(() => notice.title).toBe('今日提现已满')
  // After the refusal, the customer sees what is left.
  await shows('可提现余额￥12.00')
})

// A WeChat account is shown by a fixed text, as it has no account number here; the Alipay one is
// shown by its number. If the shop reports no account, the row invites the customer to create one.
test.each([
  [{ withdraw_type: 'wechatpay' }, '提现到 微信默认钱包'],
  [{ withdraw_type: 'alipay', bank_account: 'a@example.com' }, '提现到 a@example.com'],
  [{ code: -1, message: '暂无提现账户' }, '还没有账户去创建'],
])('above the amount is where it goes (%#)', async (account, text) => {
  const sums = { balance_money: '20', balance_withdraw_apply: '50', balance_withdraw: '300' }
  const { control, shows, enter, tap } = openScreen(
    ApplyWithdrawal,
    '/otherpages/member/apply_withdrawal/apply_withdrawal',
    {
      'memberwithdraw/info': { config: { ...config, rate: '0.5' }, member_info: sums },
      'memberbankaccount/defaultinfo': account,
    },
  )
  await control(text)
  // The rate is already a percentage: '0.5' is shown as 0.5%, not as 50%.
  await shows('最低提现金额￥10.00，手续费0.5%')
  await shows('提现中￥50.00，已提现￥300.00')
  await enter('提现金额', '12')
  await tap('清空金额')
  expect(await control('提现金额')).toHaveProperty('value', '')
  // The customer can choose a different account, and gets back here.
  await tap(text)
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/member/account/account',
    query: { back: '/otherpages/member/apply_withdrawal/apply_withdrawal' },
  })
})
