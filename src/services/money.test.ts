/*
 * Checks the conversion between prices and whole cents, including the prices that binary fractions
 * would round wrongly.
 */
import { expect, test } from 'vitest'
import { formatCents, formatMoney, toCents, wholeCents } from './money'

test.each([
  ['12.5', 1250],
  [1.005, 101],
  [0.285, 29],
  [4.35, 435],
  ['1234567.89', 123456789],
  ['1,234,567.89', 123456789],
  [-0.1, -10],
])('%s is %d cents', (price, cents) => {
  expect(toCents(price)).toBe(cents)
})

test('sums and products are exact', () => {
  expect(formatCents(toCents('0.1') + toCents(0.2))).toBe('0.30')
  expect(formatCents(toCents('19.99') * 1000 - toCents(0.01))).toBe('19989.99')
})

test('an invalid price gives NaN', () => {
  expect([undefined, null, '', ' ', '面议'].map(formatMoney)).toEqual(Array(5).fill('NaN'))
})

// Payouts round down: 209.705 is 20970.5 cents, of which 20970 remain. An empty sum is NaN cents
// and counts as 0.
test.each([
  [209.70999999999998, '209.71'],
  ['209.705', '209.70'],
  ['', '0.00'],
])('of %s, %s can be paid out', (sum, amount) => {
  expect(wholeCents(sum)).toBe(amount)
})
