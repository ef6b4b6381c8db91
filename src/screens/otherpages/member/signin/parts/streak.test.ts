/*
 * Checks the week that is shown and the points of a day, with rules as the shop may send them.
 */
import { expect, test } from 'vitest'
import { signInAward } from '@/features/member/rewardContract'
import { readAs } from '@/platform/json'
import { pointsOn, showDay } from './streak'

test.each([
  [0, 1],
  [6, 1],
  [7, 8],
  [14, 15],
])('after %i days running the shown ones begin with day %i', (streak, first) => {
  expect(showDay(streak)).toBe(first)
})

test.each([
  ['an extra day, sent as text', [{ point: 5 }, { day: '7', point: '20' }], 7, 25],
  ['the day after it', [{ point: 5 }, { day: '7', point: '20' }], 8, 5],
  ['the same day of the next round', [{ point: 5 }, { day: '7', point: '20' }], 14, 5],
  ['nothing for every day', [{ point: '' }, { day: 7, point: 20 }], 7, 20],
  ['no rules yet', [], 1, 0],
])('points for %s', (_, reward, day, points) => {
  expect(pointsOn(readAs({ reward }, signInAward.data ?? { cycle: 0, reward: [] }).reward, day)).toBe(points)
})
