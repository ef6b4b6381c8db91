/*
 * Checks that a presale shows the member price only where it is set and lower than the usual
 * price.
 */
import { expect, test } from 'vitest'
import { noPresaleGoods } from './contract'
import { presale } from './presale'

test.each([
  ['90.00', '￥90.00'],
  ['120.00', '￥100.00'],
  ['', '￥100.00'],
  ['0.00', '￥100.00'],
])('a presale for 100.00 with the member price "%s" costs %s', (member_price, shown) => {
  expect(presale.price({ ...noPresaleGoods, price: '100.00', member_price })).toBe(shown)
})
