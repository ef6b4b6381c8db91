/*
 * Checks the helpers that turn the raw fields of a coupon into a sold-out flag and into its
 * condition, limit and validity texts.
 */
import { expect, test } from 'vitest'
import { conditionOf, isGone, limitOf, validityOf } from './couponTexts'

test.each([
  [200, 199, false],
  [200, 200, true],
  [200, 201, true],
  [0, 0, true],
  [-1, 500, false],
])('of %i coupons %i are taken, so they have run out: %s', (count, lead_count, isOut) => {
  expect(isGone({ count, lead_count })).toBe(isOut)
})

test('a coupon says for which orders, until when and up to which sum it is good', () => {
  expect(['100.50', '0.00'].map((at_least) => conditionOf({ at_least }))).toEqual([
    '满100.50元可用',
    '无门槛优惠券',
  ])
  expect(['50.00', '0.00'].map((discount_limit) => limitOf({ discount_limit }))).toEqual([
    '(最大优惠50.00元)',
    '',
  ])
  // `end_time` is in seconds, hence the division of the milliseconds by 1000. It counts for
  // `validity_type` 0 alone; 1 and 2 both give the text with `fixed_term`.
  const terms = { fixed_term: 7, end_time: Date.parse('2026-03-05T23:59:59+08:00') / 1000 }
  expect([0, 1, 2].map((validity_type) => validityOf({ ...terms, validity_type }))).toEqual([
    '有效期：2026-03-05 23:59:59',
    '有效期：领取之日起7日内有效',
    '有效期：领取之日起7日内有效',
  ])
})
