/*
 * Checks the rows of goods with few attributes, where a stock of 0 must stay visible.
 */
import { expect, test } from 'vitest'
import { refundAttributes } from './refundAttributes'

test("refundAttributes doesn't change the record", () => {
  // Frozen, so that writing to it throws.
  const goods = Object.freeze({ stock_name: '', stock: 0, goods_stock: 9, num: 3, unit: '盒' })
  expect(refundAttributes(goods, ['数量']).map(({ name, value }) => name + value)).toEqual([
    '-',
    '库存0',
    '规格',
    '单位盒',
    '效期-',
    '经营范围无',
  ])
})
