import { beforeEach, expect, test } from 'vitest'
import { noComponentGoods } from '@/features/goods/contract'
import { anyGoods } from '@/features/goods/lists/goodsSearch'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { findGoods } from './findGoods'

const goods = (goods_name: string, discount_price: string, attr_factory: string, more: object) => ({
  goods_name,
  discount_price,
  attr: { attr_factory },
  sale_control: { view_price: 1 },
  ...more,
})
const zone = readAs(
  [
    goods('阿莫西林胶囊', '19.80', '华北药厂', { sale_num: 90, is_free_shipping: 0 }),
    goods('氯雷他定片', '15.00', '华北药厂', { sale_control: { view_price: 0 } }),
    goods('布洛芬缓释胶囊', '9.90', '示例药业', { sale_num: 200, is_free_shipping: 1 }),
  ],
  [noComponentGoods],
)

beforeEach(() => renewToken('abc'))

test.each([
  [{ keyword: ' 胶囊 ' }, ['阿莫西林胶囊', '布洛芬缓释胶囊']],
  [{ keyword: '华北' }, ['阿莫西林胶囊', '氯雷他定片']],
  // A search by price must not reveal a price that the customer may not see.
  [{ min_price: '10', max_price: '19.8' }, ['阿莫西林胶囊']],
  [{ order: 'discount_price', sort: 'asc' }, ['布洛芬缓释胶囊', '阿莫西林胶囊', '氯雷他定片']],
  [{ order: 'discount_price', sort: 'desc' }, ['阿莫西林胶囊', '布洛芬缓释胶囊', '氯雷他定片']],
  // The shop sends neither the sales of the second goods item nor who pays for its delivery.
  [{ order: 'sale_num', sort: 'desc' }, ['布洛芬缓释胶囊', '阿莫西林胶囊', '氯雷他定片']],
  [{ is_free_shipping: 1 }, ['氯雷他定片', '布洛芬缓释胶囊']],
] as const)('%# goods of a zone found by %o', (wanted, names) => {
  const all = { ...anyGoods, keyword: '', order: '', sort: '' } as const
  expect(findGoods(zone, { ...all, ...wanted }).map(({ goods_name }) => goods_name)).toEqual(names)
})
