/*
 * Checks when an exchange for points still needs a payment: only for goods, and only with an
 * amount above zero.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { pointCheckout } from './checkout'
import { pointOrder } from './contract'

const [goods, coupon] = [1, 2].map((type) => ({ exchange_info: { type } }))

test.each([
  ['goods for points and money', { ...goods, goods_money: '39.00', order_money: '39.00' }, true],
  [
    'goods for points alone, with freight',
    { ...goods, goods_money: '0.00', delivery_money: '10.00', order_money: '10.00' },
    true,
  ],
  ['goods for points alone', { ...goods, goods_money: '0.00', order_money: '0.00' }, false],
  ['a coupon', { ...coupon, order_money: '0.00' }, false],
])('an exchange for %s leads to a payment if money is due', (_, fields, isDue) => {
  // `pay_money` is '0.00' in every case, so the result must come from `order_money`, which
  // includes freight in the second case.
  const proposal = readAs({ pay_money: '0.00', ...fields }, pointOrder.payment.data)
  expect(proposal && pointCheckout.payment?.isDue?.(proposal)).toBe(isDue)
})
