import { expect, test } from 'vitest'
import { closedText, secondsToChange } from './period'

const now = new Date(2026, 2, 5, 23).getTime() / 1000

test.each([
  ['runs past midnight', -600, 7200, '', 3600],
  ['begins soon', 600, 7200, '活动尚未开始', 600],
  ['runs for another minute', -600, 60, '', 61],
  ['is over', -600, -1, '活动已经结束', 3600],
])('an activity that %s says so, and is loaded again when that changes', (_, start, end, text, seconds) => {
  const period = { start_time: now + start, end_time: now + end }
  expect(closedText(period, now)).toBe(text)
  expect(secondsToChange(period, now)).toBe(seconds)
})
