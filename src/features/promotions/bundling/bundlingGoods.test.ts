/*
 * Checks how the goods of a package become a line of text, the name and prices on a card, and a
 * verdict on the stock. The cases for prices and stock spread `noGoods` first and override just
 * the fields that matter.
 */
import { expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { goodsInfoAdapter, isShort, returnBundlingDetail } from './bundlingGoods'

test('a package names its goods with their numbers', () => {
  const goods = [
    { sku_name: '板蓝根颗粒 10g×20袋', num: 2, unit: '盒' },
    { sku_name: '热敷贴', num: 1, unit: '' },
  ]
  // The space inside the name is removed too, and an empty unit becomes 件.
  expect(returnBundlingDetail(goods)).toBe('板蓝根颗粒10g×20袋x2盒+热敷贴x1件')
})

test.each([
  ['in the package', {}, ['热敷贴 10片', '12.60', '11.09']],
  [
    'of their own',
    { goods_name: '热敷贴', member_price: '12.00', discount_price: '10.50' },
    ['热敷贴', '12.00', '10.50'],
  ],
])('goods of a package are shown with the name and the prices they have %s', (_, own, shown) => {
  const sent = { ...noGoods, sku_name: '热敷贴 10片', price: '12.60', promotion_price: '11.09', ...own }
  const { goods_name, member_price, discount_price } = goodsInfoAdapter(sent)
  expect([goods_name, member_price, discount_price]).toEqual(shown)
})

// With 0 needed and 0 in stock a package is still short, because `isShort` asks for at least one
// piece: 0 < max(0, 1).
test.each([
  [2, 2, false],
  [2, 1, true],
  [0, 0, true],
])('a package that needs %i pieces of its goods is short with %i in stock: %s', (num, stock, expected) => {
  // The first goods suffice in each row (50 against 1), so the second ones decide.
  const bundling_goods = [
    { ...noGoods, stock: 50, num: 1 },
    { ...noGoods, stock, num },
  ]
  expect(isShort({ bl_name: '', bl_price: '', sale_control: undefined, bundling_goods })).toBe(expected)
})
