import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { calculateItemTotalPrice, priceDisplayLogic } from './cartPrices'
import { goodsLimit, handleCartData, initNum, typedQuantity } from './cartRows'
import { bargainPriceMessageNodes, minBuyMessageNodes, wholesalePriceMessageNodes } from './cartTips'
import { noCartLine } from './contract'

type Sent = Record<string, unknown>

/** A line as the shop sends it, with its numbers as texts. */
const lineOf = (sent: Sent) =>
  readAs({ price: '10.00', discount_price: '8.00', stock: '50', unit: '盒', ...sent }, noCartLine)

const tiers = [
  { num: 1, price: '10.00', limit_num: 0 },
  { num: 10, price: '8.00', limit_num: 20 },
]
const wholesale = (price_json: Sent[] = tiers) => ({
  promotion_label: 'wholesale',
  discount_price: '9.00',
  promotion_info: { price_json },
})

test.each<[Sent, number]>([
  [{ ...wholesale(), num: 25 }, 20500],
  [{ ...wholesale(), num: 5 }, 5000],
  [{ ...wholesale(tiers.slice(1)), num: 5 }, 4500],
  [{ ...wholesale(tiers.slice(1)), num: 5, goods_min: 6 }, 5000],
  [{ num: 3, member_price: '9.00', goods_min: 1 }, 2700],
  [{ num: 3, member_price: '10.00', goods_min: 1 }, 2400],
  [{ num: 5, goods_min: '2', goods_limit: 3 }, 4400],
  [{ num: 5, goods_min: 2 }, 4000],
  [{ num: 1, goods_min: 2 }, 1000],
  [{ num: 5, goods_min: 0 }, 5000],
  [{ num: 12, max_buy: 10 }, 12000],
  [{ num: 3, price: '0.07' }, 21],
])('the money of a line with %j is %i cents', (sent, cents) => {
  expect(calculateItemTotalPrice(lineOf(sent))).toBe(cents)
})

test('lines that can’t be bought stand apart, the others shop by shop', () => {
  const lines = [
    { cart_id: 1, site_id: 7, num: 8, stock: 8 },
    { cart_id: 2, site_id: 9, num: 1 },
    { cart_id: 3, site_id: 7, num: 1 },
    { cart_id: 4, num: 9, stock: 8 },
    { cart_id: 5, num: 1, stock: 8, min_buy: 10 },
    { cart_id: 6, num: 1, goods_state: 0 },
  ].map(lineOf)
  const { cartData, invalidGoods } = handleCartData(lines)
  expect(cartData.map(({ cart_id }) => cart_id)).toEqual([1, 3, 2])
  expect(invalidGoods.map(({ cart_id }) => cart_id)).toEqual([4, 5, 6])
})

test('a line shows what the customer can buy, and says why there can’t be more', () => {
  const limited = lineOf({ num: 12, max_buy: 10 })
  expect([initNum(limited), goodsLimit('plus', limited)]).toEqual([10, '该商品每人限购10件'])
  expect(goodsLimit('plus', lineOf({ max_buy: 0 }))).toBe('库存不足')
  expect(goodsLimit('minus', lineOf({ num: 3 }))).toBe('最少购买3件')
})

test.each<[number, Sent, number, string]>([
  [30, { min_buy: 10 }, 30, ''],
  [37, { min_buy: 10 }, 30, '必须为当前商品起售数量的倍数才能购买'],
  [5, { min_buy: 10 }, 10, '最少购买10件'],
  [80, {}, 50, '库存不足'],
  [80, { max_buy: 20 }, 20, '该商品每人限购20件'],
  [80, { max_buy: 20, is_limit: 1, limit_type: 1 }, 20, '该商品每次最多购买20件'],
])('%i typed for %j makes %i', (typed, sent, num, message) => {
  expect(typedQuantity(typed, lineOf(sent))).toEqual({ num, message })
})

test.each<[Sent, string[]]>([
  [{ num: 12 }, ['提示：限购活动您还可购买8盒']],
  [{ num: 20 }, []],
  [{ num: 25 }, ['提示：您已超过限购数量20盒恢复原价', '提示：特价￥8.00 x20，原价￥10.00 x5']],
  [{ num: 5 }, ['提示：当前限购活动起购数量为10盒,小于10盒将不享受折扣']],
  [{ num: 5, promotion_info: undefined }, []],
])('wholesale tips for %j', (sent, tips) => {
  expect(wholesalePriceMessageNodes(lineOf({ ...wholesale(tiers.slice(1)), ...sent }))).toEqual(tips)
})

test.each<[Sent, string[]]>([
  [{ num: 7 }, ['提示：本特价商品无限制数量']],
  [{ num: 3, goods_limit: 5 }, ['提示：限购活动您还可购买2盒']],
  [{ num: 7, goods_limit: 5 }, ['提示：您已超过限购数量5盒恢复原价', '提示：特价￥8.00 x5，原价￥10.00x2']],
  [{ num: 7, goods_limit: 5, is_member_discount: 1 }, ['提示：现已恢复原价！']],
  [{ num: 1, goods_min: 2, goods_limit: 5 }, ['提示：当前商品起购数量为2盒,小于2盒将不享受折扣']],
])('special-price tips for %j', (sent, tips) => {
  expect(bargainPriceMessageNodes(lineOf({ promotion_type: 1, is_member_discount: 0, ...sent }))).toEqual(
    tips,
  )
})

test('goods sold in multiples tell whether the quantity fits', () => {
  expect(minBuyMessageNodes(lineOf({ num: 20, min_buy: 10 }))).toMatchObject({ isMet: true })
  expect(minBuyMessageNodes(lineOf({ num: 25, min_buy: 10 }))?.text).toBe(
    '提示：当前起购量为10盒，必须为10的倍数购买！',
  )
  expect(minBuyMessageNodes(lineOf({ num: 25, min_buy: 1 }))).toBeUndefined()
})

test.each<[Sent, string, boolean]>([
  [{ ...wholesale(), num: 12 }, '8.00', true],
  [{ num: 3, goods_min: 2, is_discount: 1 }, '8.00', true],
  [{ num: 1, goods_min: 2, is_discount: 1 }, '10.00', false],
])('a salesman sees the unit price of %j', (sent, priceToDisplay, shouldShowDiscountIcon) => {
  expect(priceDisplayLogic(lineOf(sent))).toEqual({ priceToDisplay, shouldShowDiscountIcon })
})
