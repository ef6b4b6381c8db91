/*
 * Checks the helpers for copying and filtering records, and that listing the attributes of goods
 * leaves the goods alone.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { returnAttributes } from '@/features/goods/attributes'
import { deepClone, inArray, removeEmptyValues, renameKeys, unique } from './records'

test('deepClone copies reactive records', () => {
  const order = reactive({ goods: [{ num: 1 }], coupon: null, note: '' })
  const copy = deepClone(order)
  // Changing the original after the copy shows that the nested list was copied as well. The null
  // coupon becomes {}.
  order.goods.splice(0, 1, { num: 2 })
  expect(copy).toEqual({ goods: [{ num: 1 }], coupon: {}, note: '' })
  expect(() => deepClone('text')).toThrow('obj 不是一个对象！')
})

test('unique, inArray, removeEmptyValues and renameKeys', () => {
  const rows = [{ id: 1 }, { id: 2 }, { id: 1 }]
  expect(unique(rows, 'id')).toEqual(rows.slice(0, 2))
  expect([inArray(2, [1, 2]), inArray(2, undefined)]).toEqual([1, -1])
  // 0 and false are real values and stay; just null, undefined and empty text go.
  expect(removeEmptyValues({ a: '', b: null, c: undefined, d: 0, e: false })).toEqual({ d: 0, e: false })
  expect(renameKeys({ name: '王', month: '2024-02' }, '', ['month'])).toEqual({ name: '', month: '2024-02' })
})

test("returnAttributes doesn't change the record", () => {
  // Writing to a frozen record throws in a module, so any change to it would fail the test.
  const goods = Object.freeze({ stock_name: '', stock: 0, goods_stock: 9, num: 3, unit: '盒' })
  expect(returnAttributes(goods, ['数量']).map(({ name, value }) => name + value)).toEqual([
    '-',
    '库存0',
    '规格',
    '单位盒',
    '效期-',
    '经营范围无',
  ])
})
