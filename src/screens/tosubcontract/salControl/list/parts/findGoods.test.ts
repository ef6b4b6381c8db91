/*
 * Checks the search, price range, shipping filter and sorting that findGoods applies itself. The
 * expected names are given in order, so each row checks both which goods are found and how they
 * are sorted.
 */
import { expect, test } from 'vitest'
import { noComponentGoods } from '@/features/goods/contract'
import { anyGoods } from '@/features/goods/lists/goodsSearch'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { findGoods } from './findGoods'

const visible = { view_price: true, is_member_by: true }

/** As from a shop that sends all goods of the zone, whatever it is asked for. */
const goods = [
  { goods_name: '感冒灵', price: '12.00', discount_price: '9.50', sale_num: 30, is_free_shipping: 1 },
  {
    goods_name: '健胃片',
    price: '8.00',
    sale_num: 50,
    is_free_shipping: 0,
    attr: { attr_factory: '岚川制药' },
  },
  { goods_name: '钙D片', price: '20.00', sale_num: 9, is_free_shipping: 1 },
  { goods_name: '胰岛素', price: '15.00', sale_control: { view_price: false } },
].map((each) => readAs({ sale_control: visible, ...each }, noComponentGoods))

// Prices count as in force and the limits are inclusive: a minimum of 9.5 keeps 感冒灵, reduced from
// 12.00 to 9.50, while 健胃片 at 8.00 drops out. 胰岛素 has a hidden price, so it fails every price
// range and comes last in both directions. It stays under free shipping because it lacks that
// field.
test.each([
  [{ keyword: ' 感冒' }, '感冒灵'],
  [{ keyword: '岚川' }, '健胃片'],
  [{ keyword: '钙d' }, '钙D片'],
  [{ min_price: '9.5' }, '感冒灵 钙D片'],
  [{ max_price: '9.5' }, '感冒灵 健胃片'],
  // A search by price must not reveal a price that the customer may not see.
  [{ min_price: '10', max_price: '19.8' }, ''],
  [{ is_free_shipping: 1 }, '感冒灵 钙D片 胰岛素'],
  [{ order: 'discount_price', sort: 'asc' }, '健胃片 感冒灵 钙D片 胰岛素'],
  [{ order: 'discount_price', sort: 'desc' }, '钙D片 感冒灵 健胃片 胰岛素'],
  [{ order: 'sale_num', sort: 'desc' }, '健胃片 感冒灵 钙D片 胰岛素'],
] as const)('of the goods of a zone, a customer who wants %j finds %s', (wanted, found) => {
  renewToken('abc')
  // The wanted fields come last, so a row names just those that differ from an empty search.
  const names = findGoods([...goods], { ...anyGoods, keyword: '', order: '', sort: '', ...wanted })
  expect(names.map(({ goods_name }) => goods_name).join(' ')).toBe(found)
})
