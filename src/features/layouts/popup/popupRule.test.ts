/*
 * Drives popupRule through a helper that asks isDue and reports to opened only what was due. The
 * rule keeps its memory in storage, which is why that is cleared before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { popupRule } from './popupRule'

const rule = popupRule({ count: 'index_popwindow_count', day: 'index_popwindow_ex_time' })

/** Whether an advert opens at this time. */
function opens(mode: number, time = '2026-03-08T10:00') {
  const due = rule.isDue(mode, new Date(time))
  if (due) rule.opened(mode, new Date(time))
  return due
}

beforeEach(() => localStorage.clear())

test('an advert’s mode decides whether it opens every time, until it was closed, or once a day', () => {
  expect([opens(1), opens(1)]).toEqual([true, true])
  rule.closed()
  expect([opens(1), opens(0), opens(0)]).toEqual([false, true, true])

  // The first showing stores the last millisecond of 8 March. 23:59 isn't later than that, but
  // 00:00 on the 9th is, and that showing blocks 00:01 in turn.
  const times = ['2026-03-08T00:00', '2026-03-08T23:59', '2026-03-09T00:00', '2026-03-09T00:01']
  expect(times.map((time) => opens(2, time))).toEqual([true, false, true, false])
})

test('adverts stay closed in an unknown mode, and daily ones on a screen that remembers no day', () => {
  expect([-1, 3].map((mode) => opens(mode))).toEqual([false, false])
  expect(popupRule({ count: 'diy_popwindow_count' }).isDue(2)).toBe(false)
})

test('an advert that was closed for good stays closed after a daily one', () => {
  rule.closed()
  // A daily showing writes only the day, so the -1 from closed survives it and still stops mode 1.
  expect([opens(2), opens(1)]).toEqual([true, false])
})
