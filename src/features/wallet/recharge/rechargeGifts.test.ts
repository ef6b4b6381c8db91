/*
 * Checks the two texts about a recharge's gifts: what an order has given, and what a package
 * promises.
 */
import { expect, test } from 'vitest'
import { givenGifts, packageGifts } from './rechargeGifts'

test.each([
  [10, 5, '3,4', '赠送:10积分、5成长值、优惠券x2'],
  [0, 3, '8', '赠送:3成长值优惠券x1'],
  [10, 0, '', '赠送:10积分'],
  [0, 0, '', ''],
])('%i points, %i growth and the coupons %j read %j', (point, growth, coupon_id, text) => {
  // '3,4' counts as two coupons and an empty coupon_id as none. Without any gift the whole text is
  // empty, heading included.
  expect(givenGifts({ point, growth, coupon_id })).toBe(text)
})

test.each([
  [{ coupon_id: '3,4', coupon_name: '满减券,折扣券' }, '，优惠券X2', '，优惠券：满减券,折扣券'],
  [{ coupon_id: '3', coupon_name: '满减券' }, '，优惠券X1', '，优惠券：满减券'],
  [{ coupon_id: '', coupon_name: '' }, '', ''],
])('a package with the coupons %j promises them, counted or by name', (coupons, counted, named) => {
  const offer = {
    recharge_id: 1,
    face_value: '500.00',
    buy_price: '480.00',
    point: 50,
    growth: 0,
    ...coupons,
  }
  // A package names points and growth even at 0; only the part about coupons is dropped when there
  // are none.
  const others = '充值 500.00 元赠送：50 积分，0 成长值'
  expect([packageGifts(offer), packageGifts(offer, true)]).toEqual([others + counted, others + named])
})
