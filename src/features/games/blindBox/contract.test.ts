/*
 * Checks that `prizeGoodsOf` gives the same goods whatever shape they come in.
 */
import { expect, test } from 'vitest'
import { prizeGoodsOf } from './contract'

/**
 * The ids descend, so a result sorted by id would fail.
 */
const goods = [
  { sku_id: 7, goods_name: '红枣姜茶' },
  { sku_id: 3, goods_name: '桂圆枸杞膏' },
]

test.each([
  ['a list', goods],
  ['a record by position', { 0: goods[0], 2: goods[1] }],
  ['a record by names', { sku_7: goods[0], sku_3: goods[1] }],
  ['nothing', null],
])('the prizes in boxes are sent as %s', (_, goods_list) => {
  expect(prizeGoodsOf({ goods_list }).map(({ sku_id }) => sku_id)).toEqual(goods_list ? [7, 3] : [])
})
