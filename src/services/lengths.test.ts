/*
 * Checks that plain numbers and rpx values become a `calc` over `--rpx`, while other lengths pass
 * through unchanged.
 */
import { expect, test } from 'vitest'
import { toLength } from './lengths'

test.each([
  [300, 'calc(300 * var(--rpx))'],
  ['300', 'calc(300 * var(--rpx))'],
  ['-12.5rpx', 'calc(-12.5 * var(--rpx))'],
  ['50%', '50%'],
  ['12px', '12px'],
  ['auto', 'auto'],
])('the length %s of a layout is %s on the screen', (given, length) => {
  expect(toLength(given)).toBe(length)
})
