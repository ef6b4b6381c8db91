/*
 * Mounts the row of days to check how many are shown for a streak and which ones are marked as
 * bonus days.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import SignInDays from './SignInDays.vue'

function show(rule: { day: number; point: number; growth: number }[], streak: number) {
  return mount(SignInDays, { cycle: 30, rule, streak })
}

test.each([
  ['of a new member', 0, 30],
  ['before the last day', 29, 30],
  ['as long as the cycle', 30, 35],
])('with a streak %s, the next day can still be seen', (_, streak, days) => {
  const page = show([{ day: 0, point: 5, growth: 0 }], streak)
  expect(page.querySelectorAll('li')).toHaveLength(days)
  expect(page.querySelectorAll('.sign-in-days__signed')).toHaveLength(streak)
})

test('the days that bring more than the others stand out', () => {
  const rule = [
    { day: 0, point: 5, growth: 0 },
    { day: 7, point: 20, growth: 0 },
    { day: 15, point: 50, growth: 0 },
  ]
  const days = [...show(rule, 2).querySelectorAll('.sign-in-days__bonus')]
  // Each bonus adds to the daily points only: 5 + 20 = 25 and 5 + 50 = 55, without the earlier
  // bonus.
  expect(days.map(({ textContent }) => textContent.trim().split(/\s+/))).toEqual([
    ['+25', '7天'],
    ['+55', '15天'],
  ])
})
