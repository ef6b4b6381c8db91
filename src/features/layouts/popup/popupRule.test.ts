import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { countPopup } from './popupRule'

const counters = { count: 'index_popwindow_count', day: 'index_popwindow_ex_time' } as const
const opens = (count: number | string, time = '2026-03-08T10:00') =>
  countPopup({ count }, counters, new Date(time))

beforeEach(() => localStorage.clear())

test('an advert opens always, until it was closed once, or once a day', () => {
  expect([opens(1), opens('1')]).toEqual([true, true])
  storage.set('index_popwindow_count', -1)
  expect([opens(1), opens(0), opens('0')]).toEqual([false, true, true])

  const times = ['2026-03-08T00:00', '2026-03-08T23:59', '2026-03-09T00:00', '2026-03-09T00:01']
  expect(times.map((time) => opens(2, time))).toEqual([true, false, true, false])
})

test('an unknown mode shows no advert', () => {
  expect([-1, '', 'daily', 3].map((count) => opens(count))).toEqual([false, false, false, false])
})
