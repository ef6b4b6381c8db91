/*
 * Checks which price a flash-sale bar shows: 9.90 needs the label `seckill`; otherwise a
 * `member_price` above zero and below 12.00 wins.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from '../contract'
import { seckillPrice } from './seckillPrice'

const goods = readAs({ price: '15.00', discount_price: '12.00', seckill_price: '9.90' }, noGoods)

test.each([
  ['of the sale', { promotion_label: 'seckill' }, '9.90'],
  ['with the discount, for goods of another promotion', {}, '12.00'],
  ['for members, when it is lower', { member_price: '9.00' }, '9.00'],
  ['without one for members', { member_price: '0.00' }, '12.00'],
])('a flash-sale bar shows the price %s', (_, fields, price) => {
  expect(seckillPrice({ ...goods, ...fields })).toBe(price)
})

// With `true` the comparison starts from `price`, so the discount of 12.00 is passed over.
test('the national agent sees the ordinary price', () => {
  expect(seckillPrice(goods, true)).toBe('15.00')
})
