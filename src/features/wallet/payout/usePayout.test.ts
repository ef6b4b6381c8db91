import { expect, test } from 'vitest'
import { amountFault } from './usePayout'

test.each([
  ['100', undefined],
  ['10', undefined],
  ['100.01', '提现金额超出可提现金额'],
  ['9.99', '提现金额小于最低提现金额'],
  ['0.00', '请输入提现金额'],
  ['', '请输入提现金额'],
  ['.', '请输入提现金额'],
])('withdrawing %s of 100, at least 10', (amount, fault) => {
  expect(amountFault(amount, { most: '100.00', least: 10 })).toBe(fault)
})

test('nothing can be withdrawn while the balance is unknown', () => {
  expect(amountFault('50', { most: '', least: 1 })).toBe('提现金额超出可提现金额')
})
