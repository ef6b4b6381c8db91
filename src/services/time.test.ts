/*
 * Checks the formatting, splitting and comparing of times, mostly at the limits where the result
 * changes its form. Moments are built or parsed as local time, or only their difference matters,
 * so the results don't depend on the time zone.
 */
import { expect, test } from 'vitest'
import { countDown, endOf, getStartAndEndDate, isWithin, timeStampTurnTime } from './time'
import { timeAgo } from './timeAgo'

test('times are formatted', () => {
  const seconds = new Date(2024, 2, 5, 9, 7, 2).getTime() / 1000
  expect(timeStampTurnTime(String(seconds))).toBe('2024-03-05 09:07:02')
  expect(timeStampTurnTime(seconds, true)).toBe('2024-03-05')
  // The word and undefined become NaN, which only a test such as !(stamp > 0) catches; stamp <= 0
  // would let it through.
  expect([0, '', null, undefined, -5, '未设置'].map((none) => timeStampTurnTime(none))).toEqual(
    Array(6).fill(''),
  )
})

test('a month has a first and a last day', () => {
  // Day 0 of the following month is the last day of this one, hence the 29th in a leap year.
  expect(getStartAndEndDate('2024-02')).toEqual(['2024-02-01', '2024-02-29'])
  expect(getStartAndEndDate('2024-2')).toBeUndefined()
})

// 90061 is 86400 + 3600 + 60 + 1, one of each unit. Parts below 10 are padded texts, the others
// stay numbers.
test.each([
  [59, ['00', '00', '00', 59]],
  [90061, ['01', '01', '01', '01']],
  [12 * 86400 - 1, [11, 23, 59, 59]],
  [-3, ['00', '00', '00', '00']],
  [NaN, ['00', '00', '00', '00']],
])('%d seconds are split', (seconds, parts) => {
  const { d, h, i, s } = countDown(seconds)
  expect([d, h, i, s]).toEqual(parts)
})

// Each limit belongs to the larger unit: exactly 60 seconds is a minute, and exactly seven days is
// already a date.
test.each([
  ['2026-03-05T09:29:30', '刚刚'],
  ['2026-03-05T09:29:00', '1分钟前'],
  ['2026-03-05T08:31:00', '59分钟前'],
  ['2026-03-05T08:30:00', '1小时前'],
  ['2026-03-04T10:00:00', '23小时前'],
  ['2026-03-04T09:30:00', '1天前'],
  ['2026-02-26T09:30:00', '2026-02-26'],
])('at half past nine on 5 March, %s is shown as "%s"', (moment, text) => {
  expect(timeAgo(Date.parse(moment), Date.parse('2026-03-05T09:30:00'))).toBe(text)
})

test.each([
  [
    ['09:00', '17:30'],
    ['09:00', '12:00', '17:30'],
    ['08:59', '17:31'],
  ],
  [
    ['22:00', '02:00'],
    ['22:00', '23:59', '00:00', '02:00'],
    ['02:01', '21:59'],
  ],
] as const)('the hours %o are kept, also across midnight', (hours, within, outside) => {
  expect(within.filter((time) => !isWithin(time, hours))).toEqual([])
  expect(outside.filter((time) => isWithin(time, hours))).toEqual([])
})

test('an end is reckoned by the phone’s clock, however wrong that is', () => {
  const shopTime = Date.parse('2020-01-01') / 1000
  expect((endOf(shopTime + 90, shopTime) - Date.now()) / 1000).toBeCloseTo(90, 0)
  expect(endOf(shopTime, shopTime)).toBe(0)
})
