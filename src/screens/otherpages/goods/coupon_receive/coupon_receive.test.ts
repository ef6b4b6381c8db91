/*
 * Follows a coupon on its own screen: receiving it up to the limit, sharing it with friends, and
 * reading its terms. The coupon is chosen by `coupon_type_id` in the address, and a row supplies
 * the terms that matter to it.
 */
import { expect, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import CouponReceive from './coupon_receive.vue'

// The last number is what remains of the limit: 1 − 0 is 1, and 3 − 1 is 2.
test.each([
  ['one', 1, 0, 1],
  ['three', 3, 1, 2],
])('a customer who may have %s of a coupon receives each, and no more', async (_, max_fetch, num, more) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, shows, sentTo, page } = openScreen(
    CouponReceive,
    '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=4',
    {
      'coupon/typeinfo': { coupon_type_id: 4, coupon_name: '满减券', count: -1, max_fetch },
      'coupon/receivedNum': { code: 0, data: num },
      'coupon/receive': { is_exist: 1 },
    },
  )
  await shows('满减券')
  for (let count = 1; count <= more; count++) {
    await tap('领取')
    await expect.poll(() => sentTo('coupon/receive').length).toBe(count)
    // The next tap has to wait until the button is no longer busy with the last one.
    await expect.poll(() => page.querySelector('button')?.ariaBusy).not.toBe('true')
  }
  // The answer to `coupon/receivedNum` stays at its first value, so the screen can't learn from it
  // that the limit is reached. In the second row it still says 1 after two more were received.
  await shows('该优惠券领取已达到上限')
  expect(page.querySelector('button')?.disabled).toBe(true)
})

// `range_type` 1 reads "全场" and 2 reads "部分商品"; the amount comes from `money` for one type and
// from `discount` for the other.
test.each([
  [{ type: 'reward', money: '30.00', range_type: 1 }, '恭喜您获得一张30.00元的优惠券,满200.00全场可用'],
  [
    { type: 'discount', discount: '8.50', range_type: 2 },
    '恭喜您获得一张8.50折的优惠券,满200.00部分商品可用',
  ],
])('friends to whom a coupon with %j is sent read what it is worth', async (terms, title) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const address = '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=4'
  const coupon = { coupon_type_id: 4, at_least: '200.00', ...terms }
  openScreen(CouponReceive, address, { 'coupon/typeinfo': coupon, 'member/id': { code: 0, data: 7 } })
  // `share` may not be set yet when the poll begins, hence the optional call. The path gains the
  // member's number, 7, so that a friend's visit can be traced to the sender.
  await expect.poll(() => topScreen.value.share?.()).toEqual({ title, path: `${address}&source_member=7` })
})

/**
 * Months count from zero, so 2 is March. The time is local and in seconds.
 */
const end_time = new Date(2026, 2, 5, 23, 59, 59).getTime() / 1000

// The first row has a term of 7 days from receipt, and the second a fixed end. An `at_least` of
// "0.00" reads as a coupon without a threshold.
test.each([
  [
    { type: 'reward', money: '30.00', at_least: '200.00', validity_type: 1, fixed_term: 7 },
    '￥30.00满200.00元使用领取之日起7天内有效',
  ],
  [
    { type: 'discount', discount: '8.50', at_least: '0.00', end_time },
    '8.50折无门槛优惠券有效期至2026-03-0523:59:59',
  ],
])('a customer who gets a coupon with %j reads "%s"', async (terms, text) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const address = '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=4'
  const coupon = { coupon_type_id: 4, coupon_name: '新客券', count: -1, max_fetch: 3, ...terms }
  const { shows } = openScreen(CouponReceive, address, { 'coupon/typeinfo': coupon })
  await shows(`新客券${text}`)
})
