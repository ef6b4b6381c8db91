/*
 * Checks the sum left to pay once the balance is used, on replies read through the contract.
 */
import { expect, test } from 'vitest'
import { blindBoxInfo } from '@/features/games/blindBox/contract'
import { readAs } from '@/platform/json'
import { dueFor } from './price'

const usual = {
  price: '19.90',
  new_price: '9.90',
  is_new: 1,
  is_balance: 1,
  member_info: { balance_total: '12.00' },
}

// In cents: 1990 − 1200 = 790; a balance of 1200 covers 990; a new price of 0.00 doesn't count.
test.each([
  ['the balance pays a part', usual, '7.90'],
  ['it covers the price for new customers', { ...usual, is_new: 0 }, '0.00'],
  ['there is no price for new customers', { ...usual, is_new: 0, new_price: '0.00' }, '7.90'],
  ['the balance may not pay', { ...usual, is_balance: 0 }, '19.90'],
])('%s', (_, info, due) => {
  const known = readAs(info, blindBoxInfo.data)
  expect(known && dueFor(known, true)).toBe(due)
})
