import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import ApplyWithdrawal from './apply_withdrawal.vue'

const config = { is_use: 1, min: '10', rate: '0' }

test.each([
  ['1234.567', '1234.56'],
  ['100', '100.00'],
  ['0.009', '0.00'],
])('of a balance of %s, a customer can withdraw %s', async (balance_money, most) => {
  const { shows, tap, text, enter, control } = openScreen(
    ApplyWithdrawal,
    '/otherpages/member/apply_withdrawal/apply_withdrawal',
    { 'memberwithdraw/info': { config, member_info: { balance_money } } },
  )
  await shows(`可提现余额￥${most} 全部提现 最低提现金额￥10.00`)
  expect(text()).not.toContain('手续费')
  await enter('提现金额', '5')
  await tap('全部提现')
  expect(await control('提现金额')).toHaveProperty('value', most)
})

test('without a least amount, even a small pasted one is applied for', async () => {
  const { enter, control, tap, sentTo } = openScreen(
    ApplyWithdrawal,
    '/otherpages/member/apply_withdrawal/apply_withdrawal',
    {
      'memberwithdraw/info': { config: { ...config, min: '0' }, member_info: { balance_money: '20' } },
      'memberwithdraw/page': { list: [] },
      'memberwithdraw/apply': { code: -1, message: '今日提现已满' },
      'memberbankaccount/defaultinfo': { id: 5, withdraw_type: 'bank', bank_account: '6200 0101' },
    },
  )
  await control('提现到62000101')
  await enter('提现金额', '￥0.50 ')
  expect(await control('提现金额')).toHaveProperty('value', '0.50')
  await tap('申请提现')
  await expect.poll(() => sentTo('memberwithdraw/apply')).toMatchObject([{ apply_money: '0.50' }])
})
