/*
 * Checks which of a record's prices wins in three places: the price in force, the cart and the
 * flash sale bar. Each case gives just the fields it is about, and `readAs` shapes them like
 * `noGoods`.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from './contract'
import { paysOwnPrice, priceInForce, seckillPrice, singlePrice } from './price'

// Prices are compared as numbers but returned as the text that was sent. With `12.00` and `12` the
// member price isn't lower, so `12.00` is returned, yet it still counts as the customer's own.
// Rounding to cents would make 0.0349 and 0.0340 equal and lose the member price.
test.each([
  ['the usual one', { price: '15.00' }, '15.00'],
  ['the reduced one', { price: '15.00', discount_price: '12.00' }, '12.00'],
  ['the member price', { discount_price: '12.00', member_price: '9.00' }, '9.00 own'],
  ['the member price, if others pay as little', { discount_price: '12.00', member_price: '12' }, '12.00 own'],
  ['the member price, even if hardly lower', { price: '0.0349', member_price: '0.0340' }, '0.0340 own'],
  ['the reduced one, if the member price is higher', { discount_price: '8.00', member_price: '12' }, '8.00'],
  ['the reduced one, without a member price', { discount_price: '12.00', member_price: '0.00' }, '12.00'],
])('the price in force is %s', (_, fields, price) => {
  const goods = readAs(fields, noGoods)
  expect(priceInForce(goods) + (paysOwnPrice(goods) ? ' own' : '')).toBe(price)
})

// With `promotion_type` `1`, the member price has to be below the usual 10.00, not below the
// reduced 8.00: 8.50 wins, while 10 doesn't.
test.each([
  ['the usual one without a discount', {}, '10.00'],
  ['the member price without a discount', { member_price: '8.50' }, '8.50'],
  ['the member price, even above the usual one', { member_price: '12.00' }, '12.00'],
  ['the reduced one', { promotion_type: '1' }, '8.00'],
  ['the member price, even above the reduced one', { promotion_type: '1', member_price: '8.50' }, '8.50'],
  ['the reduced one, if members pay as usual', { promotion_type: '1', member_price: '10' }, '8.00'],
])('a customer pays %s', (_, fields, price) => {
  expect(singlePrice(readAs({ price: '10.00', discount_price: '8.00', ...fields }, noGoods))).toBe(price)
})

test('a flash sale has a price of its own, and the national agent sees the goods without their reductions', () => {
  const goods = readAs({ price: '15.00', discount_price: '12.00', seckill_price: '9.90' }, noGoods)
  expect(seckillPrice({ ...goods, promotion_label: 'seckill' })).toBe('9.90')
  // `0.00` is a non-empty string, so only its number tells that the sale has no price of its own.
  expect(seckillPrice({ ...goods, promotion_label: 'seckill', seckill_price: '0.00' })).toBe('12.00')
  expect(seckillPrice(goods)).toBe('12.00')
  expect(seckillPrice(goods, true)).toBe('15.00')
})
