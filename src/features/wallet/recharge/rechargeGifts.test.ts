import { expect, test } from 'vitest'
import { givenGifts } from './rechargeGifts'

test.each([
  [10, 5, '3,4', '赠送:10积分、5成长值、优惠券x2'],
  [0, 3, '8', '赠送:3成长值优惠券x1'],
  [10, 0, '', '赠送:10积分'],
  [0, 0, '', ''],
])('%i points, %i growth and the coupons %j read %j', (point, growth, coupon_id, text) => {
  expect(givenGifts({ point, growth, coupon_id })).toBe(text)
})
