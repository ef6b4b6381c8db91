/*
 * Checks how the gifts for registering become texts and items for display. The inputs pass through
 * `readAs` with `noReward` first, so partial records, and numbers where the contract has texts,
 * can be used as test data.
 */
import { expect, test } from 'vitest'
import { noReward } from './contract'
import { readAs } from '@/platform/json'
import { couponDescription, rewardItems, usableReward } from './rewards'

test.each([
  [{ at_least: 100, type: 'discount', discount: 9.5 }, '满100打9.5折'],
  [{ at_least: '0.00', type: 'reward', money: 10 }, '无门槛，减10'],
])('describes the coupon %o', (coupon, words) => {
  const [read] = readAs({ coupon_list: [coupon] }, noReward).coupon_list
  expect(read && couponDescription(read)).toBe(words)
})

test('a reward without gifts is left out', () => {
  // The texts "0" and "0.00" aren't empty, but they count as nothing because amounts are compared
  // as numbers.
  expect(
    usableReward(readAs({ point: 0, growth: '0', balance: '0.00', coupon_list: [] }, noReward)),
  ).toBeUndefined()
})

test('shows only the gifts there are, each with the way to where it is', () => {
  const coupon_list = [{ coupon_name: '满减券' }, { coupon_name: '折扣券' }]
  // Flattens each item to its heading, the last part of its route and its amounts.
  const shown = (reward: object) =>
    rewardItems(readAs(reward, noReward)).map(({ heading, route, gifts }) => [
      heading,
      route.split('/').at(-1),
      ...gifts.map(({ amount }) => amount),
    ])
  expect(shown({ balance: '5.00', coupon_list })).toEqual([
    ['红包奖励', 'balance_detail', '5.00元'],
    ['优惠券奖励', 'coupon', '满减券', '折扣券'],
  ])
  expect(shown({ point: 10, growth: 3 })).toEqual([
    ['积分奖励', 'point_detail', '10积分'],
    ['成长值', 'level', '3成长值'],
  ])
})
