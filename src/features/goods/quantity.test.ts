/*
 * Checks how a quantity changes on a tap or a typed number, when an order is refused, and how a
 * quantity is refitted to another specification. The tables build their rules through `rulesOf`,
 * which bypasses `ordinaryRules` and `cartRules`; two single tests near the end go through
 * `cartRules` to cover its clean-up of limit and stock.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from './contract'
import { cartRules, changeInCart, changeQuantity, fitQuantity, quantityRefusal } from './quantity'

/**
 * Whatever isn't `maxBuy`, `minBuy` or `bounds` counts as a goods field and overrides the default
 * stock of 100.
 */
const rulesOf = ({ maxBuy = 0, minBuy = 0, bounds = {}, ...goods }: Case) => ({
  goods: readAs({ stock: 100, unit: '盒', ...goods }, noGoods),
  maxBuy,
  minBuy,
  ...bounds,
})
interface Case {
  maxBuy?: number
  minBuy?: number
  bounds?: { step?: number; min?: number; max?: number; limitNumber?: number; payable?: number }
  [field: string]: unknown
}

/**
 * Leaves 5 - 3 = 2 to buy. With `limit_type` 1 the earlier purchases don't count, so all 5 are
 * open.
 */
const personal = { is_limit: 1, limit_type: 2, maxBuy: 5, purchased_num: 3 }

// Typing 99 with packs of 10 and a limit of 25 is first cut to 25, then to 20 whole packs' units,
// and the message names the limit because that made the first cut. A `payable` of 0 is a real
// limit, while 0 for `step`, `max` or `limitNumber` means none.
test.each([
  ['+', 1, {}, 2, undefined],
  ['+', 100, {}, 100, '库存不足'],
  ['+', 5, { stock: 0 }, 5, '库存不足'],
  ['+', 1, { maxBuy: 1, limit_type: 2, purchased_num: 3 }, 1, '该商品每人限购1盒'],
  ['+', 5, { is_limit: 1, limit_type: 1, maxBuy: 5 }, 5, '该商品每次最多购买5盒'],
  ['+', 4, { ...personal, limit_type: 1 }, 5, undefined],
  ['+', 2, personal, 2, '该商品每人限购5盒，您已购买了3盒'],
  ['+', 2, { ...personal, maxBuy: 0 }, 3, undefined],
  ['input', 3, personal, 2, '该商品每人限购5盒，您已购买了3盒'],
  ['-', 1, {}, 1, ''],
  ['input', 0, {}, 1, '购买数量不能小于等于0'],
  ['input', 3.7, {}, 3, '购买数量须为整数'],

  ['+', 3, { minBuy: 3 }, 6, undefined],
  ['-', 6, { minBuy: 3 }, 3, undefined],
  ['-', 3, { minBuy: 3 }, 3, '该商品3盒起售'],
  ['-', 5, { minBuy: 3 }, 3, undefined],
  ['-', 9, personal, 2, undefined],
  ['input', 4, { minBuy: 3 }, 3, '必须为当前商品起售数量的倍数才能购买'],
  ['input', 37, { minBuy: 10 }, 30, '必须为当前商品起售数量的倍数才能购买'],
  ['input', 4, { minBuy: 10 }, 10, '该商品10盒起售'],
  ['input', 999, { minBuy: 3 }, 100, '库存不足'],
  ['input', 100, { minBuy: 3 }, 100, '已是最大购买数量'],
  ['input', 99, { minBuy: 10, is_limit: 1, limit_type: 1, maxBuy: 25 }, 20, '该商品每次最多购买25盒'],
  ['+', 99, { minBuy: 3 }, 100, '库存不足'],
  ['+', 0, { minBuy: 3, stock: 2 }, 0, '库存不足'],

  ['+', 1, { bounds: { step: 10 } }, 10, undefined],
  ['+', 10, { bounds: { step: 10 } }, 20, undefined],
  ['-', 20, { bounds: { step: 10 } }, 10, undefined],
  ['-', 10, { bounds: { step: 10 } }, 1, undefined],

  ['-', 5, { bounds: { min: 5 } }, 5, '该商品5盒起售'],
  ['input', 3, { bounds: { min: 5 } }, 5, '该商品5盒起售'],
  ['+', 4, { bounds: { max: 4 } }, 4, '该商品每人限购4盒'],
  ['input', 9, { bounds: { limitNumber: 4 } }, 4, '该商品每人限购4盒'],
  ['+', 4, { bounds: { step: 0, max: 0, limitNumber: 0 } }, 5, undefined],
  ['+', 1, { bounds: { payable: 0 } }, 1, '积分不足'],
] as const)('%s at %d with %o leads to %d', (action, quantity, rules, next, message) => {
  // `toEqual` treats an undefined `message` like an absent one, but an empty message has to be
  // there.
  expect(changeQuantity(action, quantity, rulesOf(rules))).toEqual({ quantity: next, message })
})

// At the minimum, "-" empties the cart line instead of refusing. With 50 in the cart and 36 in
// stock, "+" keeps 50, since it never lowers a quantity.
test.each([
  ['+', 0, {}, 1, undefined],
  ['+', 0, { minBuy: 3 }, 3, undefined],
  ['+', 50, { stock: 36 }, 50, '库存不足'],
  ['+', 0, personal, 1, undefined],
  ['-', 5, { minBuy: 3 }, 3, undefined],
  ['-', 3, { minBuy: 3 }, 0, undefined],
] as const)('%s at %d in the cart with %o leads to %d', (action, quantity, rules, next, message) => {
  expect(changeInCart(action, quantity, rulesOf(rules))).toEqual({ quantity: next, message })
})

// The cart's number counts towards the customer's allowance only, not the stock: 3 + 7 fits a
// limit of 10, 3 + 8 doesn't.
test.each([
  [3, {}, 0, ''],
  [3, { stock: 2 }, 0, '库存不足'],
  [5, { stock: 4, bounds: { min: 5 } }, 0, '库存小于最低购买数量'],
  [4, { stock: 4, bounds: { min: 4 } }, 0, ''],
  [3, personal, 0, '该商品每人限购5盒，您已购买了3盒'],
  [1, { maxBuy: 1, limit_type: 2, purchased_num: 3 }, 0, ''],
  [3, { is_limit: 1, limit_type: 1, maxBuy: 10 }, 7, ''],
  [3, { is_limit: 1, limit_type: 1, maxBuy: 10 }, 8, '该商品每次最多购买10盒'],
])('ordering %d with %o and %d in the cart: "%s"', (quantity, rules, cartNumber, refusal) => {
  expect(quantityRefusal(quantity, rulesOf(rules), cartNumber)).toBe(refusal)
})

// A `maxBuy` of 1 limits even without `is_limit`, so `cartRules` has to reset it to 0 here.
test('in the cart, a limit that was lifted doesn’t apply any more', () => {
  const goods = readAs({ stock: 100, max_buy: 1, is_limit: 0 }, noGoods)
  expect(changeInCart('+', 1, cartRules(goods)).quantity).toBe(2)
})

// The stock of -3 becomes 0, which is the one case where the minimum of 1 gives way.
test('goods that were sold too often can’t be had any more', () => {
  const goods = readAs({ stock: -3 }, noGoods)
  expect(changeQuantity('input', 5, cartRules(goods)).quantity).toBe(0)
})

test('a new specification changes the quantity only as much as it must', () => {
  expect(fitQuantity(8, rulesOf({ stock: 5 }))).toBe(5)
  expect(fitQuantity(8, rulesOf({ stock: 0 }))).toBe(0)
  expect(fitQuantity(0, rulesOf({ minBuy: 3 }))).toBe(3)
  expect(fitQuantity(5, rulesOf({ minBuy: 3 }))).toBe(6)
  // 5 is rounded up to 6, cut to the maximum of 5, then down to one pack of 3.
  expect(fitQuantity(5, rulesOf({ minBuy: 3, bounds: { max: 5 } }))).toBe(3)
})
