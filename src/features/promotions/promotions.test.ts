import { expect, test } from 'vitest'
import { noPromotionGoods } from './contract'
import { presalePrice, rewardText } from './promotions'

test.each([
  [1, '返￥5'],
  [2, '返￥5'],
  [3, '返优惠券'],
  [4, '返5积分'],
  [5, ''],
])('a reward of type %i is shown as "%s"', (reward_type, shown) => {
  expect(rewardText({ ...noPromotionGoods, reward_type, reward_type_num: '5' })).toBe(shown)
})

test.each([
  ['90.00', '90.00'],
  ['120.00', '100.00'],
  ['', '100.00'],
])('a presale for 100.00 with the member price "%s" costs %s', (member_price, shown) => {
  expect(presalePrice({ ...noPromotionGoods, price: '100.00', member_price })).toBe(shown)
})
