/*
 * Runs `promotionMessages` on goods records as a response might hold them and compares the exact
 * lines for flash sales, special prices and trade-ups. Unless a case says otherwise, `shown` gives
 * the goods the prices 10.00 and 8.00, so the expected splits can be followed by hand. The last
 * test mounts the component instead, because `promotionMessages` doesn't look at `sale_control`,
 * while the component shows nothing unless the customer may both see the price and buy.
 */
import { expect, onTestFinished, test } from 'vitest'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { mount } from '@tests/mount'
import { noGoods } from '../contract'
import GoodsMessage from './goods-message.vue'
import { promotionMessages, type MessageKind } from './goodsMessage'

type Sent = Record<string, unknown>

const shown = (sent: Sent, notShow?: MessageKind[]) =>
  promotionMessages(readAs({ price: '10.00', discount_price: '8.00', ...sent }, noGoods), notShow)

const unlimited = '提示：当前商品优惠不限制购买数量'
const overLimit = '提示：您已超过限购数量5，超出部分恢复原价'

// Without `goods_min` a flash sale has no lines, even above its limit. With the limit 5, a
// quantity of 7 splits into 5 reduced units and 2 at the full price, while exactly 5 needs no
// hint.
test.each<[Sent, string[]]>([
  [{ num: 1, goods_min: 2 }, ['提示：当前商品优惠起购数量为2，小于2将不享受优惠']],
  [{ num: 2, goods_min: 2 }, [unlimited]],
  [{ num: 3, goods_min: 2, goods_limit: 5 }, ['提示：您还可购买2，超出部分恢复原价']],
  [{ num: 5, goods_min: 2, goods_limit: 5 }, []],
  [{ num: 7, goods_min: 2, goods_limit: 5 }, [overLimit, '原价：￥10.00 x 2 秒杀价：￥8.00 x 5']],
  [{ num: 7, goods_limit: 5 }, []],
  [{ num: 1, promotion_info: {} }, []],
])('a flash sale with %j', (goods, lines) => {
  expect(shown({ promotion_label: 'seckill', ...goods })).toEqual(lines)
})

const multiplesOf = (count: number) => `提示：当前特价仅${count}的倍数可享受，超出按原价计算`

// For a discount, `promotion_info` is enough without `goods_min`. With 8 units, multiples of 2 and
// the limit 5, the reduced price covers 4, the greatest multiple within the limit, and the other 4
// cost the full price.
test.each<[num: number, Sent, string[]]>([
  [1, { goods_min: 2 }, ['提示：当前商品优惠起购数量为2，小于2将不享受优惠']],
  [7, { num_multiple: 3 }, [unlimited, multiplesOf(3), '原价：￥10.00 x 1 特价：￥8.00 x 6']],
  [6, { num_multiple: 3 }, [unlimited, multiplesOf(3)]],
  [2, { num_multiple: 3 }, [unlimited, multiplesOf(3)]],
  [8, { num_multiple: 2, goods_limit: 5 }, [multiplesOf(2), overLimit, '原价：￥10.00 x 4 特价：￥8.00 x 4']],
  [8, { goods_limit: 5 }, [overLimit, '原价：￥10.00 x 3 特价：￥8.00 x 5']],
])('%i at a special price with %j', (num, promotion_info, lines) => {
  expect(shown({ promotion_label: 'discount', num, promotion_info })).toEqual(lines)
})

const other = { goods_id: 8, goods: { goods_name: '棉签' }, count: 2, num: 3, price: '1.15', unit: '包' }
const own = { goods_id: 7, count: 10, num: 1, price: 5 }
/**
 * The order matters: a quantity of 12 reaches the steps for 10 and for 5, and the one for 5 is
 * expected, as it comes later in the list. A quantity of 1 reaches none, so the least `mainRang`,
 * 5, is named.
 */
const steps = [
  { mainRang: 10, rang: 1, rangPrice: 3 },
  { mainRang: 20, rang: 2, rangPrice: 3 },
  { mainRang: 5, rang: 1, rangPrice: 4 },
]

// The sum has to be rounded after multiplying: 1000 x 0.0035 is 3.50, while a single price rounded
// to cents would be 0.00.
test.each<[string, Sent, string[]]>([
  [
    'the offer for the same goods first',
    { get_free_goods: { getFreeGoods: [other, own] } },
    ['单次购买本商品10盒+5.00元换购1盒本品', '单次购买本商品2盒+3.45元换购3包棉签'],
  ],
  [
    'the last step reached',
    { num: 12, unit: '瓶', get_free_goods: { is_ladder: 1, getFreeGoods: [{ ...own, ladder_json: steps }] } },
    ['单次购买本商品5瓶+4.00元换购1盒本品'],
  ],
  [
    'the least quantity before the first step',
    {
      num: 1,
      get_free_goods: { is_ladder: 1, getFreeGoods: [{ ...other, ladder_json: JSON.stringify(steps) }] },
    },
    ['购买本商品5盒，即可参与换购棉签'],
  ],
  [
    'the sum of prices below a cent',
    { get_free_goods: { getFreeGoods: [{ ...own, num: 1000, price: '0.0035' }] } },
    ['单次购买本商品10盒+3.50元换购1000盒本品'],
  ],
  ['nothing without offers', { is_getfree: 1 }, []],
])('trade-ups show %s', (_, goods, lines) => {
  expect(shown({ goods_id: 7, ...goods })).toEqual(lines)
})

test('only the first kind that applies is shown, or nothing when it is suppressed', () => {
  const get_free_goods = { getFreeGoods: [own] }
  // The discount label is handled before trade-ups are considered, so hiding `getfree` doesn't
  // affect its line.
  expect(
    shown({ num: 1, promotion_label: 'discount', promotion_info: {}, get_free_goods }, ['getfree']),
  ).toEqual([unlimited])
  expect(shown({ get_free_goods }, ['getfree'])).toEqual([])
  expect(shown({ promotion_label: 'wholesale', get_free_goods })).toEqual([])
})

test.each([
  [
    'may buy',
    { view_price: 1, is_member_by: 1 },
    '提示：您已超过限购数量5，超出部分恢复原价原价：￥10.00 x 2 特价：￥8.00 x 5',
  ],
  ['may not see the price', { is_member_by: 1 }, ''],
  ['may only look', { view_price: 1 }, ''],
])('a customer who %s reads about a special price: "%s"', (_, sale_control, text) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const special = { price: '10.00', discount_price: '8.00', promotion_label: 'discount', goods_min: 1 }
  const goods = readAs({ ...special, goods_limit: 5, num: 7, sale_control }, noGoods)
  expect(mount(GoodsMessage, { goods }).textContent).toBe(text)
})
