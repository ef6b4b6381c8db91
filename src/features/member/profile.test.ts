/*
 * Checks the birthday conversions, the range of birthdays and the covering of names, with fixed
 * inputs.
 */
import { expect, test } from 'vitest'
import { birthdayRange, birthdaySeconds, birthdayText, cover } from './profile'

test('a birthday before 1970 is kept, too', () => {
  for (const date of ['1966-12-25', '1969-12-31', '1988-02-29']) {
    expect(birthdayText(birthdaySeconds(date))).toBe(date)
  }
  expect(birthdayText(0)).toBe('')
})

test('birthdays are between a hundred years ago and today', () => {
  // Months count from 0, so 2 is March.
  expect(birthdayRange(new Date(2026, 2, 5))).toEqual({ min: '1926-03-05', max: '2026-03-05' })
})

test('only the first and the last letter of a name are shown', () => {
  // A single letter is both the first and the last, so it appears twice.
  expect(['康宁店', '周', ''].map(cover)).toEqual(['康******店', '周******周', ''])
})
