/*
 * Opens the form for a payout account and checks what it shows, refuses and sends. With an id in
 * the address it loads that account and saves to `memberbankaccount/edit`; without one it starts
 * empty and saves to `memberbankaccount/add`. The type decides which further fields there are, and
 * so what has to be filled in.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import AccountEdit from './account_edit.vue'

test('whatever is changed of an account is saved, and its type stays', async () => {
  const person = { realname: '周康宁', mobile: '13800000101' }
  const { control, enter, tap, sentTo } = openScreen(
    AccountEdit,
    '/otherpages/member/account_edit/account_edit?id=5',
    {
      'memberwithdraw/transferType': { bank: '银行卡', alipay: '支付宝' },
      'memberbankaccount/info': {
        id: 5,
        ...person,
        withdraw_type: 'bank',
        bank_account: '6200 0101',
        branch_bank_name: '旧银行',
      },
    },
  )
  // The loaded type shows that the account has arrived. It isn't touched below, yet has to be in
  // the request.
  expect(await control('账户类型')).toHaveProperty('value', 'bank')
  await enter('姓名', '孙济仁')
  await enter('手机号码', '13900000202')
  await enter('银行名称', '示例银行')
  await enter('提现账号', '6200 0202')
  await tap('保存')
  // The number is entered as '6200 0202' and sent without the space. The id comes back as the text
  // from the address.
  await expect
    .poll(() => sentTo('memberbankaccount/edit'))
    .toMatchObject([
      {
        id: '5',
        realname: '孙济仁',
        mobile: '13900000202',
        withdraw_type: 'bank',
        branch_bank_name: '示例银行',
        bank_account: '62000202',
      },
    ])
})

test('each type of account has only the fields that it needs', async () => {
  const { page, enter, tap, sentTo } = openScreen(
    AccountEdit,
    '/otherpages/member/account_edit/account_edit',
    {
      'memberwithdraw/transferType': { bank: '银行卡', alipay: '支付宝', wechatpay: '微信' },
      'memberbankaccount/page': { list: [] },
    },
  )
  const labels = () => [...page.querySelectorAll('label')].map(({ textContent }) => textContent.trim())
  const person = ['姓名', '手机号码', '账户类型']
  // 'bank' comes twice: its fields have to return after a type that has none, and the change from
  // 'alipay' has to add only the bank's name.
  for (const [type, fields] of [
    ['alipay', ['提现账号']],
    ['bank', ['银行名称', '提现账号']],
    ['wechatpay', []],
    ['bank', ['银行名称', '提现账号']],
  ] as const) {
    await enter('账户类型', type)
    // The exact list, in order, so a field left over from the previous type fails the test.
    expect(labels()).toEqual([...person, ...fields])
  }
  await enter('账户类型', 'alipay')
  await enter('姓名', '周康宁')
  await enter('手机号码', '13800000101')
  await enter('提现账号', 'a@example.com')
  await tap('保存')
  await expect.poll(() => sentTo('memberbankaccount/add')).toMatchObject([{ withdraw_type: 'alipay' }])
})

test('an account that lacks something, or has a wrong phone number, isn’t saved', async () => {
  const { page, enter, tap, sentTo } = openScreen(
    AccountEdit,
    '/otherpages/member/account_edit/account_edit?id=5',
    {
      'memberwithdraw/transferType': { bank: '银行卡' },
      'memberbankaccount/info': {
        id: 5,
        realname: '周康宁',
        mobile: '13800000101',
        withdraw_type: 'bank',
        bank_account: '6200 0101',
        branch_bank_name: '示例银行',
      },
    },
  )
  const errors = () =>
    [...page.querySelectorAll('.form-row__error')].map(({ textContent }) => textContent.trim())
  // The faults add up from top to bottom, as no field is corrected between the rounds. A single
  // space counts as no name, and '1380000010' is one digit short of a mobile number.
  for (const [field, value, error] of [
    ['姓名', ' ', '请输入姓名'],
    ['手机号码', '1380000010', '请输入正确的手机号'],
    ['银行名称', '', '请输入银行名称'],
    ['提现账号', '', '请输入提现账号'],
  ] as const) {
    await enter(field, value)
    await tap('保存')
    // Earlier errors may still be shown above, so the last one belongs to the field that was just
    // spoiled.
    await expect.poll(() => errors().at(-1)).toBe(error)
  }
  // Checked after all four attempts, so a request from any of them would be found here.
  expect(sentTo('memberbankaccount/edit')).toEqual([])
})

test('the owner of an account that can’t be changed reads why', async () => {
  const { shows, text } = openScreen(AccountEdit, '/otherpages/member/account_edit/account_edit?id=5', {
    'memberwithdraw/transferType': { bank: '银行卡' },
    'memberbankaccount/info': { code: -1, message: '账户已被删除' },
  })
  await shows('账户已被删除')
  // The message has to be there first: while the account is loading, a missing button would prove
  // nothing.
  expect(text()).not.toContain('保存')
})
