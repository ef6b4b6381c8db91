/*
 * Checks that a coupon's card drops the zeros at the end of an amount or rate and words its
 * condition.
 */
import { expect, test } from 'vitest'
import { pointGoodsPage } from './contract'
import { readAs } from '@/platform/json'
import { couponCard } from './pointReward'

test.each([
  [
    'an amount for a large order',
    { coupon_type: 'reward', money: '10.00', at_least: '100.00' },
    '￥10',
    '满100可用',
  ],
  [
    'a rate for any order',
    { coupon_type: 'discount', discount: '9.50', at_least: 0 },
    '9.5折',
    '无门槛优惠券',
  ],
])('a coupon with %s says so', (_, fields, value, condition) => {
  // Without `goods_type` the coupon counts as one for all goods.
  const [coupon] = readAs({ list: [fields] }, pointGoodsPage.data)?.list ?? []
  expect(coupon && couponCard(coupon)).toEqual({ value, notes: [condition, '全场券'] })
})
