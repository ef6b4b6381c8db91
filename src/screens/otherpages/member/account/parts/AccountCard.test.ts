/*
 * Renders one account card and compares its whole text, so that a line or button too many fails as
 * much as a missing one.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { bankAccountPage } from '@/features/wallet/payout/contract'
import { readAs } from '@/platform/json'
import AccountCard from './AccountCard.vue'

/** All that the card says, without spaces. */
function read(fields: object) {
  // The fields pass through the contract of the list's reply, as raw data would, so a case can
  // leave out what its account lacks, such as `bank_account`.
  const account = readAs({ list: [{ realname: '周康宁', ...fields }] }, bankAccountPage.data)?.list[0]
  const page = mount(AccountCard, { account })
  return page.textContent.replace(/\s/g, '')
}

// The default account has no 删除 at its end. A bank's number is cut to its last four digits, 5678.
test.each([
  [
    'a bank account',
    { withdraw_type: 'bank', branch_bank_name: '示例银行', bank_account: '6222 0000 1234 5678' },
    '周康宁银行名称：示例银行（尾号5678）账号类型：银行修改删除',
  ],
  [
    'the default account',
    { withdraw_type: 'alipay', bank_account: 'a@example.com', is_default: 1 },
    '周康宁默认提现账号：a@example.com账号类型：支付宝修改',
  ],
  ['a wallet without a number', { withdraw_type: 'wechatpay' }, '周康宁账号类型：微信修改删除'],
])('%s says where the money goes, and only the default one has to stay', (_, fields, text) => {
  expect(read(fields)).toBe(text)
})
