/*
 * Runs colours in several notations through `isDark`. Black at 0.6 opacity gives 255 − 0.6 × 255 =
 * 102, below the limit of 150; at 0.2 it gives 204.
 */
import { expect, test } from 'vitest'
import { isDark } from './colours'

test.each([
  ['#ff454f', true],
  ['rgb(18, 100, 200)', true],
  [' #00F ', true],
  ['navy', true],
  ['rgba(0, 0, 0, 0.6)', true],
  ['rgba(0, 0, 0, 0.2)', false],
  ['#FFF5DC', false],
  ['rgba(255, 245, 220, 0.9)', false],
  ['transparent', false],
  ['cream', false],
  ['', false],
])('“%s” stands out from white: %s', (colour, isIt) => {
  expect(isDark(colour)).toBe(isIt)
})
