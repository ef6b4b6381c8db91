/*
 * Checks which change comes first: start, end or midnight.
 */
import { expect, test } from 'vitest'
import { secondsToChange } from './period'

const now = new Date(2026, 2, 5, 23).getTime() / 1000

// `end_time` itself still counts as running, so an end 60 seconds away gives 61.
test.each([
  ['runs past midnight', -600, 7200, 3600],
  ['begins soon', 600, 7200, 600],
  ['runs for another minute', -600, 60, 61],
  ['is over', -600, -1, 3600],
])('an activity that %s is loaded again when that changes', (_, start, end, seconds) => {
  expect(secondsToChange({ start_time: now + start, end_time: now + end }, now)).toBe(seconds)
})
