/*
 * Checks ranges that cross a year or a short month: one month before 2025-03-31 would be
 * 2025-02-31, which runs on to 2025-03-03.
 */
import { expect, test } from 'vitest'
import { calculateDateRange, type ReservationPeriod } from './reservationPeriods'

test.each<[ReservationPeriod, string, string]>([
  ['近一周', '2025-01-03', '2024-12-27'],
  ['近一个月', '2025-03-31', '2025-03-03'],
  ['近半年', '2025-03-05', '2024-09-05'],
  ['近一年', '2024-02-29', '2023-03-01'],
])('%s up to %s begins on %s', (period, today, begin) => {
  expect(calculateDateRange(period, new Date(`${today}T12:00`))).toEqual([begin, today])
})
