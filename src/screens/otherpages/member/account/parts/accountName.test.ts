/*
 * Checks the names of accounts by type: a bank's ends in four digits, such as 0101, and has no
 * empty brackets without a number.
 */
import { expect, test } from 'vitest'
import { accountName } from './accountName'

test.each([
  ['bank', '示例银行', '6200 0000 0000 0101', '示例银行（尾号0101）'],
  ['bank', '示例银行', '', '示例银行'],
  ['alipay', '', 'kangning@example.com', '支付宝 kangning@example.com'],
  ['wechatpay', '', '', '微信'],
])('an account of the type %s has a name that distinguishes it', (type, bank, number, name) => {
  const account = { withdraw_type: type, branch_bank_name: bank, bank_account: number }
  expect(accountName(account)).toBe(name)
})
