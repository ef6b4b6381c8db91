/*
 * Checks the edges of the percentage: 3 of 0 divides to Infinity and is capped at 100, 0 of 0 is
 * NaN and becomes 0.
 */
import { expect, test } from 'vitest'
import { progressPercent } from './progress'

test.each([
  ['30.5', '61.00', 50],
  ['540.00', '1,080.00', 50],
  ['200', '100', 100],
  ['3', '0', 100],
  ['0', '0', 0],
  ['无', '100', 0],
])('%s of %s are %d percent', (done, target, percent) => {
  expect(progressPercent(done, target)).toBe(percent)
})
