/*
 * Checks the reward texts with raw shop data that first goes through the contracts, since the shop
 * sends numbers also as strings and lists also as objects.
 */
import { expect, test } from 'vitest'
import { invitedFriends, noInviteProgramme } from '@/features/member/rewardContract'
import { readAs } from '@/platform/json'
import { friendReward, limitText, programmeRewards } from './rewards'

test.each([
  [{ balance: 0, point: 10, coupon_num: 2 }, '10积分+2张优惠券'],
  [{ balance: '5.00', point: '0.00', coupon_num: 0 }, '5.00元现金红包'],
  [{ balance: '0.00' }, ''],
])('a friend with %o has brought "%s"', (friend, text) => {
  // Reading turns '0.00' points into a number, so they are left out instead of shown as zero.
  const [read] = readAs({ list: [friend] }, invitedFriends.data)?.list ?? []
  expect(read && friendReward(read)).toBe(text)
})

test.each([
  [
    { type: 'coupon,point', point: '50.00', coupon: '3,5,8', max_fetch: 20 },
    ['积分 50', '优惠券 3张'],
    '奖励上限为20人',
  ],
  [{ type: { 1: 'balance' }, balance: '5.00', max_fetch: '0' }, ['现金红包 ￥5.00'], '可得奖励不受限制'],
  [null, [], undefined],
])('the programme %o gives %o', (programme, rewards, limit) => {
  // For null, the fallback programme is used. It has no rewards, and its negative limit gives no
  // text.
  const read = readAs(programme, noInviteProgramme)
  expect(programmeRewards(read).map(({ name, amount }) => `${name} ${amount}`)).toEqual(rewards)
  expect(limitText(read)).toBe(limit)
})
