/*
 * Checks the lines of returnFreeText for offers of the same and of other goods, with and without a
 * limit, a price or steps.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { noGoods } from './contract'
import { returnFreeText } from './tradeUp'

const steps = [
  { mainRang: 10, rang: 1, rangPrice: '3.00' },
  { mainRang: 30, rang: 4, rangPrice: '2.55' },
]
const own = { goods_id: 7, unit: '瓶', count: 10, num: 2, price: '1.15', ladder_json: steps }
const other = { ...own, goods_id: 8, unit: '包', sku_name: '棉签 50支' }

// The cost is the unit price times the number obtained: 2 x 1.15 makes 2.30, and 4 x 2.55 makes
// 10.20.
test.each([
  ['the same goods', own, 0, ['单次购买本商品10盒+2.30元换购2瓶本品']],
  ['other goods', { ...other, limit: 3 }, 0, ['单次购买本商品10盒+2.30元换购2包棉签 50支,限购3盒']],
  [
    'one piece of other goods',
    { ...other, num: 1, limit: 1 },
    0,
    ['单次购买本商品10盒+1.15元换购1包棉签 50支,限购1盒'],
  ],
  ['a hidden price', { ...other, price: '' }, 0, ['单次购买本商品10盒可换购2包棉签 50支']],
  ['steps', own, 1, ['单次购买本商品10盒+3.00元换购1瓶本品', '单次购买本商品30盒+10.20元换购4瓶本品']],
])('a trade-up for %s says all that it offers', (_, offer, is_ladder, lines) => {
  // These goods have no unit, so 盒 stands in for it.
  const goods = readAs({ goods_id: 7, get_free_goods: { is_ladder, getFreeGoods: [offer] } }, noGoods)
  expect(goods.get_free_goods?.getFreeGoods.flatMap((each) => returnFreeText(goods, each))).toEqual(lines)
})
