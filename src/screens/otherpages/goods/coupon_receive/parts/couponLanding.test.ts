/*
 * Tests the two functions behind the coupon screen without opening it: `receiveState` for the
 * button, and `sharedCoupon` for what a link or a code says.
 */
import { expect, test } from 'vitest'
import { receiveState } from './receiveState'
import { sharedCoupon } from './sharedCoupon'

// A `max_fetch` of 0 sets no limit, so even 7 received leave room for more. With a limit of 2, one
// received still allows another, and two don't. Whether the coupon has run out is decided before
// the limit.
test.each([
  ['has none yet', { count: 10, lead_count: 4, max_fetch: 1 }, 0, '领取'],
  ['may have one more', { count: 10, lead_count: 4, max_fetch: 2 }, 1, '领取'],
  ['may have any number', { count: 10, lead_count: 4, max_fetch: 0 }, 7, '领取'],
  ['wants a coupon that never runs out', { count: -1, lead_count: 4, max_fetch: 1 }, 0, '领取'],
  ['has as many as are allowed', { count: 10, lead_count: 4, max_fetch: 2 }, 2, '该优惠券领取已达到上限'],
  ['comes too late', { count: 10, lead_count: 11, max_fetch: 0 }, 0, '来迟了该优惠券已被领取完了'],
])('a customer who %s', (_, coupon, receivedNum, button) => {
  expect(receiveState(coupon, receivedNum)).toEqual({ isCanReceive: button === '领取', button })
})

test('links and scanned codes name the coupon and the member who shared it', () => {
  const shared = { coupon_type_id: '5', source_member: '101' }
  expect(sharedCoupon(shared)).toEqual(shared)
  expect(sharedCoupon({ scene: 'coupon_type_id-5&source_member-101' })).toEqual(shared)
  // "%26" is an encoded "&", so the scene has to be decoded before it is split.
  expect(sharedCoupon({ scene: 'coupon_type_id-5%26source_member-101' })).toEqual(shared)
  // A lone "%" can't be decoded and must not throw. `toEqual` ignores undefined properties, so
  // both values are simply absent.
  expect(sharedCoupon({ scene: '%' })).toEqual({})
})
