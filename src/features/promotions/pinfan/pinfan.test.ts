/*
 * Checks the wording of a reward for each known type, and that an unknown type gives empty text.
 */
import { expect, test } from 'vitest'
import { noPinfanGoods } from './contract'
import { rewardText } from './pinfan'

test.each([
  [1, '￥5'],
  [2, '￥5'],
  [3, '优惠券'],
  [4, '5积分'],
  [5, ''],
])('a reward of type %i is "%s"', (reward_type, shown) => {
  expect(rewardText({ ...noPinfanGoods, reward_type, reward_type_num: '5' })).toBe(shown)
})
