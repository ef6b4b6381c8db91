/*
 * Runs the cart's rules on lines as the shop sends them: what can be bought, what to offer
 * instead, which tips to show and what a line costs. The table rows hold only the fields that
 * matter, and `lineOf` fills in a price of 10.00, a special price of 8.00 and a stock of 50.
 * Wholesale rows share `tiers`, partly without the first one, so that a quantity can also be too
 * small for any tier.
 */
import { expect, onTestFinished, test } from 'vitest'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { calculateItemTotalPrice, priceDisplayLogic } from './cartPrices'
import { handleCartData, invalidReason, mayBuy, possibleNum } from './cartRows'
import {
  bargainPriceMessageNodes,
  lineTips,
  minBuyMessageNodes,
  wholesalePriceMessageNodes,
} from './cartTips'
import { noCartLine } from './contract'

type Sent = Record<string, unknown>

/** A line as the shop sends it, with its numbers as texts. */
const lineOf = (sent: Sent) =>
  readAs({ price: '10.00', discount_price: '8.00', stock: '50', unit: '盒', ...sent }, noCartLine)

/**
 * In ascending order, because `wholesaleTier` takes the last tier reached. A `limit_num` of 0
 * means no limit; the second tier covers at most 20 units.
 */
const tiers = [
  { num: 1, price: '10.00', limit_num: 0 },
  { num: 10, price: '8.00', limit_num: 20 },
]
/**
 * The special price of 9.00 differs from the price of either tier, so a total shows which units
 * fell back to it.
 */
const wholesale = (price_json: Sent[] = tiers) => ({
  promotion_label: 'wholesale',
  discount_price: '9.00',
  promotion_info: { price_json },
})

test('lines that can’t be bought are kept apart, the others are grouped by seller', () => {
  const lines = [
    { cart_id: 1, site_id: 7, num: 8, stock: 8, min_buy: 8 },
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

// Only a known "no" forbids the purchase. An empty text in place of the object counts as no
// restriction.
test.each<[Sent, boolean]>([
  [{ is_sale_control: { is_member_by: 1 } }, true],
  [{ is_sale_control: { is_member_by: 0 } }, false],
  [{ is_sale_control: '' }, true],
  [{ price: '0.00' }, false],
])('whether a line with %j may be bought: %s', (sent, may) => {
  expect(mayBuy(lineOf(sent))).toBe(may)
})

/**
 * A limit of 10 for each customer, 8 of which were bought before, so 2 are left.
 */
const personal = { max_buy: 10, is_limit: 1, limit_type: 2, purchased_num: 8 }

// The reason names the greater of the wanted and the least quantity, so 5 wanted with a minimum of
// 60 reads “不足60盒”. Nothing is offered when the most that can be bought is below the minimum, as
// with 2 left and a minimum of 5.
test.each<[Sent, string, number]>([
  [{ num: 80 }, '仅剩50盒，不足80盒', 50],
  [{ num: 80, stock: '35.60' }, '仅剩35.6盒，不足80盒', 35],
  [{ num: 80, min_buy: 20 }, '仅剩50盒，不足80盒', 50],
  [{ num: 80, ...personal }, '仅剩50盒，不足80盒', 2],
  [{ num: 80, ...personal, min_buy: 5 }, '仅剩50盒，不足80盒', 0],
  [{ num: 5, min_buy: 60 }, '仅剩50盒，不足60盒', 0],
  [{ num: 5, stock: 0 }, '暂无库存', 0],
  [{ num: 5, goods_state: 0 }, '已失效', 0],
  [{ num: 80, stock_name: '充足' }, '已失效', 0],
])('a line with %j can’t be bought: %s. The quantity to offer is %i', (sent, reason, num) => {
  expect(invalidReason(lineOf(sent))).toBe(reason)
  expect(possibleNum(lineOf(sent))).toBe(num)
})

// Only the tier from 10 units is left, with its limit of 20. At 12 units 8 more are possible, at
// exactly 20 there is nothing to say, and 25 are split into 20 and 5.
test.each<[Sent, string[]]>([
  [{ num: 10 }, ['提示：限购活动您还可购买10盒']],
  [{ num: 12 }, ['提示：限购活动您还可购买8盒']],
  [{ num: 20 }, []],
  [{ num: 25 }, ['提示：您已超过限购数量20盒恢复原价', '提示：特价￥8.00 x20，原价￥10.00 x5']],
  [{ num: 5 }, ['提示：当前限购活动起购数量为10盒,小于10盒将不享受折扣']],
  [{ num: 5, promotion_info: undefined }, []],
])('wholesale tips for %j', (sent, tips) => {
  expect(wholesalePriceMessageNodes(lineOf({ ...wholesale(tiers.slice(1)), ...sent }))).toEqual(tips)
})

// With a limit of 5, 7 units are split into 5 at the special price and 2 at the usual one. Once
// the special price is used up, a single tip replaces these.
test.each<[Sent, string[]]>([
  [{ num: 7 }, ['提示：本特价商品无限制数量']],
  [{ num: 3, goods_limit: 5 }, ['提示：限购活动您还可购买2盒']],
  [{ num: 5, goods_limit: 5 }, []],
  [{ num: 7, goods_limit: 5 }, ['提示：您已超过限购数量5盒恢复原价', '提示：特价￥8.00 x5，原价￥10.00x2']],
  [{ num: 7, goods_limit: 5, is_member_discount: 1 }, ['提示：现已恢复原价！']],
  [{ num: 1, goods_min: 2, goods_limit: 5 }, ['提示：当前商品起购数量为2盒,小于2盒将不享受折扣']],
  [{ num: 7, goods_limit: 5, promotion_type: 0 }, []],
])('special-price tips for %j', (sent, tips) => {
  expect(bargainPriceMessageNodes(lineOf({ promotion_type: 1, is_member_discount: 0, ...sent }))).toEqual(
    tips,
  )
})

// The maximum is checked before the multiple of `min_buy`, and `max_buy` counts only together with
// `is_limit`. A quantity equal to the stock is not too many, so 25 of 25 fails just for not being
// a multiple of 10.
test.each<[Sent, string | undefined]>([
  [{ num: 20, min_buy: 10 }, '提示：符合购买规则！'],
  [{ num: 25, min_buy: 10 }, '提示：当前起购量为10盒，必须为10的倍数购买！'],
  [{ num: 25, min_buy: 10, stock: 25 }, '提示：当前起购量为10盒，必须为10的倍数购买！'],
  [{ num: 12, max_buy: 10, is_limit: 1 }, '提示：该商品每人限购10盒'],
  [{ num: 12, max_buy: 10 }, undefined],
  [{ num: 25, min_buy: 1 }, undefined],
  [{ num: 3, ...personal }, '提示：该商品每人限购10盒，您已购买了8盒'],
])('a line with %j has the tip %s', (sent, text) => {
  const tip = minBuyMessageNodes(lineOf(sent))
  expect(tip?.text).toBe(text)
  expect(Boolean(tip?.isMet)).toBe(text === '提示：符合购买规则！')
})

test.each<[Sent, string[]]>([
  [
    { ...wholesale(tiers.slice(1)), num: 5, min_buy: 5 },
    ['提示：符合购买规则！', '提示：当前限购活动起购数量为10盒,小于10盒将不享受折扣'],
  ],
  [
    { promotion_label: 'discount', num: 1, goods_min: 2 },
    ['提示：当前商品优惠起购数量为2，小于2将不享受优惠'],
  ],
  [{ num: 5, min_buy: 5, sale_control: { view_price: 1, is_member_by: 0 } }, []],
])('below a line with %j, a customer reads %j', (sent, tips) => {
  // The tips depend on whether the customer may see the price, so someone has to be logged in. The
  // logout also runs after a failure and keeps the login from the tests that follow.
  beginLogin('a customer')
  onTestFinished(endLogin)
  expect(lineTips(lineOf(sent)).map(({ text }) => text)).toEqual(tips)
})

// At wholesale, 25 units are 20 x 8.00 and 5 x 9.00, which makes 205. A member price applies only
// below the usual price, and then even before a lower special price: 9.00 wins over 7.00, but
// 10.00 doesn't. With a special limit of 3, 5 units cost 3 x 8.00 and 2 x 10.00, so 44.
test.each<[Sent, number]>([
  [{ ...wholesale(), num: 25 }, 205],
  [{ ...wholesale(), num: 10 }, 80],
  [{ ...wholesale(), num: 5 }, 50],
  [{ num: 1, member_price: '9.00', discount_price: '7.00', goods_min: 1 }, 9],
  [{ num: 1, member_price: '10.00', discount_price: '7.00', goods_min: 1 }, 7],
  [{ num: 5, goods_min: 2, goods_limit: 3 }, 44],
  [{ num: 1, goods_min: 2, goods_limit: 3 }, 10],
  [{ num: 2, goods_min: 1, discount_price: '0.00' }, 0],
  [{ num: 2 }, 20],
])('a line with %j costs ￥%d', (sent, money) => {
  expect(calculateItemTotalPrice(lineOf(sent))).toBe(money * 100)
})

// Wholesale lines carry the mark at any quantity, even where no tier is reached and the special
// price is shown. Other lines need enough units for the special price.
test.each<[Sent, string, boolean]>([
  [{ ...wholesale(), num: 12 }, '8.00', true],
  // Too few for a wholesale price.
  [{ ...wholesale(tiers.slice(1)), num: 5 }, '9.00', true],
  [{ num: 3, goods_min: 2, is_discount: 1 }, '8.00', true],
  [{ num: 1, goods_min: 2, is_discount: 1 }, '10.00', false],
])('a salesman sees the unit price of %j', (sent, priceToDisplay, shouldShowDiscountIcon) => {
  expect(priceDisplayLogic(lineOf(sent))).toEqual({ priceToDisplay, shouldShowDiscountIcon })
})
