/*
 * Tries amounts on and just past both limits. With only 9.99 to withdraw, the text about that sum
 * comes before the one about the entered 5.
 */
import { expect, test } from 'vitest'
import { limitFault } from './payoutLimits'

const config = { min: 10, max: 20000, rate: 1, salesman_words: '佣金' }

test.each([
  ['10', '100.00', undefined],
  ['100', '100.00', undefined],
  ['', '100.00', '输入金额小于最小可提现金额¥10'],
  ['9.99', '100.00', '输入金额小于最小可提现金额¥10'],
  ['100.01', '100.00', '输入金额已超出可提现金额¥100.00'],
  ['5', '9.99', '可提现金额低于最小提现金额¥10'],
])('withdrawing "%s" of %s, at least 10', (amount, withdrawal_money, fault) => {
  expect(limitFault(amount, { withdrawal_money, errMsg: '', config })).toBe(fault)
})
