/*
 * Covers both units, and exactly one kilometre, which still reads in metres.
 */
import { expect, test } from 'vitest'
import { distanceText } from './distance'

test.each([
  [0, ''],
  [0.57, '距离570m'],
  [1, '距离1000m'],
  [2.4, '距离2.4km'],
])('%s km', (kilometres, text) => {
  expect(distanceText(kilometres)).toBe(text)
})
