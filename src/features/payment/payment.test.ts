import { expect, test } from 'vitest'
import { acceptedPayTypes } from './payTypes'
import { givenGifts } from './rechargeGifts'

test.each([
  ['alipay,wechatpay', ['wechatpay', 'alipay']],
  ['wechatpaytwo,,', ['wechatpaytwo']],
  ['bitcoin', []],
  ['', []],
  [undefined, ['wechatpay', 'wechatpaytwo', 'tonglianpay', 'alipay']],
])('where the shop accepts %j, customers can choose %j', (names, types) => {
  expect(acceptedPayTypes(names).map(({ type }) => type)).toEqual(types)
})

test.each([
  [10, 5, '3,4', '赠送:10积分、5成长值、优惠券x2'],
  [0, 3, '8', '赠送:3成长值优惠券x1'],
  [10, 0, '', '赠送:10积分'],
  [0, 0, '', ''],
])('%i points, %i growth and the coupons %j read %j', (point, growth, coupon_id, text) => {
  expect(givenGifts({ point, growth, coupon_id })).toBe(text)
})
