/*
 * Checks the rules behind the screen of an item for points: the lines on its contents, the limits
 * on quantity, the price, the order and the button. Items are read through the endpoint's
 * template, so each case names only the fields it is about. Quantities and orders also pass
 * through `prepareSku` and the exchange mode, as these work together.
 */
import { expect, test } from 'vitest'
import { leastOf, mostOf } from '@/features/goods/quantity'
import { rulesOf } from '@/features/goods/sku/modes'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { prepareSku } from '@/features/goods/sku/prepareSku'
import { readAs } from '@/platform/json'
import { pointDetail, type PointItem } from './contract'
import { contentLines, exchangeButton } from './pointItem'
import { exchangeMode, pointPrice, pointSkuRules, stockText } from './skuMode'

/**
 * The endpoint's data is optional, so an empty result is ruled out here and the cases get a plain
 * `PointItem`.
 */
const item = (fields: object): PointItem => {
  const read = readAs(fields, pointDetail.data)
  if (!read) throw new Error('no item')
  return read
}

// Only a `validity_type` of 1 counts days, even 0 of them; otherwise the end date is used, and
// without one just '到期' remains. Goods have no `coupon_type` and so get no line on validity.
test.each([
  ['goods', {}, []],
  ['a red packet', { balance: '5.00' }, ['内含5.00元']],
  [
    'a coupon for any order',
    { coupon_type: 'random', validity_type: 1, fixed_term: 30 },
    ['无门槛优惠券', '领取之日起30天内有效'],
  ],
  ['a coupon without an end', { coupon_type: 'reward', at_least: '300', money: '30' }, ['满300减30', '到期']],
  [
    'a discount coupon with a limit',
    { coupon_type: 'discount', at_least: '100', discount: '8', discount_limit: '50', validity_type: 1 },
    ['满100元8折', '最多优惠50元', '领取之日起0天内有效'],
  ],
  [
    'a discount coupon without a limit',
    { coupon_type: 'discount', at_least: '100', discount: '8', discount_limit: '0.00', validity_type: 1 },
    ['满100元8折', '领取之日起0天内有效'],
  ],
])('the lines of %s say what is in it', (_, fields, lines) => {
  expect(contentLines(item(fields))).toEqual(lines)
})

// The customer's points pay for 7 pieces throughout, so 7 is the most unless the stock or
// `max_buy` is lower. A stock of -1 is replaced by 99999 in the mode's bounds and so leaves the 7
// in force.
test.each([
  ['to the stock', { stock: 4 }, 1, 4],
  ['to the limit for customers', { stock: 50, is_limit: 1, max_buy: 2 }, 1, 2],
  ['to the customer’s points', { stock: 50 }, 1, 7],
  ['to the customer’s points, even if the shop has any number', { stock: -1 }, 1, 7],
  ['from the least quantity', { stock: 50, min_buy: 3 }, 3, 7],
])('an exchange goes %s', (_, fields, least, most) => {
  const goods = prepareSku({ timestamp: 0, data: { goods_sku_detail: item(fields) } }, pointSkuRules)
  const mode = exchangeMode(() => 7)
  expect(goods && [leastOf(rulesOf(mode, goods)), mostOf(rulesOf(mode, goods))]).toEqual([least, most])
})

// Money shows only if `pay_type` is above 0 and the amount is too; either alone isn't enough.
test.each([
  ['points and money', { pay_type: 1, exchange_price: '39.00' }, '200积分+￥39.00'],
  ['points alone, with a price left over', { pay_type: 0, exchange_price: '39.00' }, '200积分'],
  ['points, where the money is 0', { pay_type: 1, exchange_price: '0.00' }, '200积分'],
])('an exchange for %s says so', (_, fields, price) => {
  expect(pointPrice({ point: 200, ...fields })).toBe(price)
})

test('only a stock below 0 is called unlimited', () => {
  expect([-1, 0, 5].map((stock) => stockText({ stock, unit: '盒' }))).toEqual(['无限', '0盒', '5盒'])
})

test('an exchange is ordered by its own id, which can be different from that of the item', () => {
  const goods = prepareSku(
    { timestamp: 0, data: { goods_sku_detail: item({ id: 3, exchange_id: 7 }) } },
    pointSkuRules,
  )
  // `order` writes to the shared seed, which is read back below; the SKU and number are taken over
  // from the choice as they are.
  if (goods) exchangeMode(() => 1).order?.(goods, { sku_id: 70, num: 2 }, () => undefined)
  expect(orderSeeds.exchangeOrderCreateData.get()).toEqual({ id: 7, sku_id: 70, num: 2 })
})

/**
 * `view_price` 0 is what makes the refusal apply, and `not_buy_msg` is its text.
 */
const hidden = { sale_control: { view_price: 0, not_buy_msg: '无经营权限' } }
// The order of the checks matters: an empty stock comes before too few points, and these before a
// missing right. With 100 points, 101 is too much, while exactly 100 gets as far as the refusal.
test.each([
  ['something unlimited', { stock: -1 }, '兑换'],
  ['nothing left, whatever the points', { stock: 0, point: 500 }, '库存不足', true],
  ['too few points', { stock: 3, point: 101, ...hidden }, '积分不足', true],
  ['no right to buy', { stock: 3, point: 100, ...hidden }, '无经营权限', true],
  // A tap asks for the papers.
  [
    'papers missing',
    { stock: 3, sale_control: { ...hidden.sale_control, popup_type: 1 } },
    '无经营权限',
    false,
  ],
])('with %s the button says what the customer can do', (_, fields, text, disabled?: boolean) => {
  // `toEqual` ignores undefined fields, so a case without `disabled` matches a button that leaves
  // it out.
  expect(exchangeButton(item(fields), 100)).toEqual({ text, disabled })
  // While the points load, a customer who has enough mustn't be kept away.
  if (text === '积分不足')
    expect(exchangeButton(item(fields))).toEqual({ text: '无经营权限', disabled: true })
})
