/*
 * Checks the texts for rewards of a group rebate and the price that a presale shows.
 */
import { expect, test } from 'vitest'
import { noPinfanGoods, noPresaleGoods } from './contract'
import { presale, rewardText } from './promotions'

// Types 1 and 2 read the same, and type 3 leaves out the number. An unknown type gives no text.
test.each([
  [1, '￥5'],
  [2, '￥5'],
  [3, '优惠券'],
  [4, '5积分'],
  [5, ''],
])('a reward of type %i is "%s"', (reward_type, shown) => {
  expect(rewardText({ ...noPinfanGoods, reward_type, reward_type_num: '5' })).toBe(shown)
})

// A member price that is higher or empty leaves the usual price in force.
test.each([
  ['90.00', '￥90.00'],
  ['120.00', '￥100.00'],
  ['', '￥100.00'],
])('a presale for 100.00 with the member price "%s" costs %s', (member_price, shown) => {
  expect(presale.price({ ...noPresaleGoods, price: '100.00', member_price })).toBe(shown)
})
