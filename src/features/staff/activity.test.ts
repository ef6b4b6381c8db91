/*
 * Checks `firstPeriod` against a fixed clock, which is released after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { firstPeriod } from './activity'

afterEach(() => vi.useRealTimers())

test('a list opens with the given period, otherwise with this month', () => {
  // Local time, just after midnight on the first, where a wrong day would give February.
  vi.setSystemTime('2027-03-01T00:30')
  expect(firstPeriod('4')).toEqual({ startTime: '', endTime: '', timeType: 4 })
  for (const unknown of [undefined, '5'])
    expect(firstPeriod(unknown)).toEqual({ startTime: '2027-03', endTime: '2027-03', timeType: 1 })
})
