import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { eventually, openScreen } from '../../../../../tests/support/openScreen'
import CouponReceive from './coupon_receive.vue'

test('a customer who may have three of a coupon receives each, and no more', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, shows, sentTo, page } = openScreen(
    CouponReceive,
    '/otherpages/goods/coupon_receive/coupon_receive?coupon_type_id=4',
    {
      'coupon/typeinfo': { coupon_type_id: 4, coupon_name: '满减券', count: -1, max_fetch: 3 },
      'coupon/receivedNum': { code: 0, data: 1 },
      'coupon/receive': { is_exist: 1 },
    },
  )
  await shows('满减券')
  for (const count of [1, 2]) {
    await tap('领取')
    await eventually(() => sentTo('coupon/receive').length).toBe(count)
    await eventually(() => page.querySelector('button')?.ariaBusy).not.toBe('true')
  }
  await shows('该优惠券领取已达到上限')
  expect(page.querySelector('button')?.disabled).toBe(true)
})
