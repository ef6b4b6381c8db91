/*
 * Checks that `takeStatementDays` removes the stored days as it returns them, leaving an empty
 * list.
 */
import { expect, test } from 'vitest'
import { cashOutTime, takeStatementDays } from './cashOutTime'

test('the days of a statement are for the next screen only', () => {
  cashOutTime.set(['2026-02-01', '2026-02-28'])
  expect(takeStatementDays()).toEqual(['2026-02-01', '2026-02-28'])
  expect(takeStatementDays()).toEqual([])
})
