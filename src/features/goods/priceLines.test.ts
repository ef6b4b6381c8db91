/*
 * Pins down the text of the price block. `shown` joins the parts that `priceLines` returns into
 * one string, so a case also proves which parts are left out.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from './contract'
import { priceLines, type PriceOptions } from './priceLines'

/**
 * Values are unknown so that a case can mix numbers and text, such as a `discount_price` of 8
 * beside a `price` of `10.00`.
 */
type Sent = Record<string, unknown>

/** All lines in the order of the block. */
function shown(sent: Sent, options?: PriceOptions) {
  const { main, struck, coupon, before, count, market } = priceLines(readAs(sent, noGoods), options)
  // An empty part stays empty instead of becoming `()` or a bare label, and the filter then drops
  // it.
  return [main, struck && `(${struck})`, coupon && `惠后${coupon}`, before, count, market && `零售${market}`]
    .filter(Boolean)
    .join(' ')
}

// A second price is shown only if it differs as a number: 10 and `10.00` count as the same.
// `join_coupon` 0 hides the estimate only where there is a special price too. A wholesale range
// comes from `promotion_info` or from the record's own `min_price` and `max_price`, and a retail
// price equal to its lower end is left out. A `wholesale_goods_id` of 0 still means wholesale, but
// an empty one doesn't; without steps, wholesale goods show the usual price and ignore the
// discount.
test.each<[string, Sent, string]>([
  ['a plain price', { price: '10.00' }, '￥10.00'],
  ['a discount', { price: '10.00', discount_price: 8 }, '￥8 (￥10.00)'],
  ['a discount of a fraction', { price: '0.0349', discount_price: '0.0340' }, '￥0.0340 (￥0.0349)'],
  ['a discount that saves nothing', { price: 10, discount_price: '10.00' }, '￥10'],
  [
    'an estimate after coupons',
    { price: '10.00', coupon_price: '9.00', join_coupon: 0 },
    '￥10.00 惠后￥9.00',
  ],
  ['an estimate that saves nothing', { price: '10.00', coupon_price: '10' }, '￥10.00'],
  [
    'a special price without coupons',
    { price: '10.00', promotion_label: 'discount', coupon_price: '9.00', join_coupon: 0 },
    '￥10.00',
  ],
  [
    'a special price, if nothing is said about coupons',
    { price: '10.00', promotion_label: 'discount', coupon_price: '9.00' },
    '￥10.00 惠后￥9.00',
  ],
  [
    'a retail price',
    { price: '10.00', discount_price: '8.00', market_price: '10.00' },
    '￥8.00 (￥10.00) 零售￥10.00',
  ],
  ['a retail price like the price', { price: '10.00', market_price: '10' }, '￥10.00'],
  [
    'wholesale prices',
    {
      price: '12.00',
      promotion_label: 'wholesale',
      promotion_info: { min_price: '8.50', max_price: '10.00' },
    },
    '￥8.50 ~ ￥10.00 (￥12.00)',
  ],
  [
    'a retail price like the lowest wholesale price',
    { price: '12.00', market_price: '8.50', wholesale_goods_id: 3, min_price: '8.50', max_price: '10.00' },
    '￥8.50 ~ ￥10.00 (￥12.00)',
  ],
  [
    'one wholesale price, on a flash sale',
    {
      price: '12.00',
      promotion_label: 'seckill',
      wholesale_goods_id: 0,
      min_price: '8.50',
      max_price: '8.50',
    },
    '￥8.50 (￥12.00)',
  ],
  [
    'a wholesale price that saves nothing',
    { price: '8.50', wholesale_goods_id: 3, min_price: '8.50', max_price: '8.50' },
    '￥8.50',
  ],
  ['wholesale without steps', { price: '12.00', discount_price: '9.00', wholesale_goods_id: 3 }, '￥12.00'],
  ['no wholesale', { price: '12.00', discount_price: '9.00', wholesale_goods_id: '' }, '￥9.00 (￥12.00)'],
  ['no price', {}, ''],
])('%s', (_, goods, lines) => {
  expect(shown(goods)).toBe(lines)
})

test('goods in a package show their price in it, their usual price and the quantity', () => {
  const goods = {
    price: '10.00',
    promotion_price: '7.00',
    num: 2,
    market_price: '7',
    promotion_label: 'wholesale',
  }
  // The usual price comes without brackets here, and neither the wholesale label nor the retail
  // price adds anything.
  expect(shown(goods, { goodsType: 'bundling' })).toBe('￥7.00 ￥10.00 2')
  // Now 7 equals the package price of `7.00`, so the usual price disappears.
  expect(shown({ ...goods, price: '7' }, { goodsType: 'bundling' })).toBe('￥7.00 2')
})

// The count after `x` is the units left at the usual price. Of 7 in multiples of 3, 6 are reduced
// and 1 is left. Of 8 in multiples of 2 with a limit of 5, only 4 fit, so 4 are left. Without any
// reduced unit there is no count, and a limit of 0 doesn't limit.
test.each([
  { num: 7, multiple: 3, limit: 0, main: '￥10.00 x 1' },
  { num: 2, multiple: 3, limit: 0, main: '￥10.00' },
  { num: 6, multiple: 3, limit: 0, main: '￥8.00 (￥10.00)' },
  { num: 8, multiple: 2, limit: 5, main: '￥10.00 x 4' },
  { num: 8, multiple: 1, limit: 5, main: '￥10.00 x 3' },
  { num: 1, multiple: undefined, limit: 5, main: '￥10.00' },
  { num: 5, multiple: undefined, limit: 5, main: '￥8.00 (￥10.00)' },
])(
  'a cart line of $num with multiples of $multiple, at most $limit: $main',
  ({ num, multiple, limit, main }) => {
    // `goods_min` is 2 throughout, so the row with a single unit falls short of it and pays the
    // usual price.
    const goods = {
      price: '10.00',
      discount_price: '8.00',
      promotion_label: 'discount',
      num,
      goods_min: 2,
      goods_limit: limit,
      promotion_info: { num_multiple: multiple },
    }
    expect(shown(goods, { needCtrl: true })).toBe(main)
  },
)
