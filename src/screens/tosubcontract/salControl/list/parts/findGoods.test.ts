import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { renewToken } from '@/services/session'
import { findGoods } from './findGoods'

const goods = (goods_name: string, discount_price: string, attr_factory: string, view_price = 1) => ({
  ...noGoods,
  goods_name,
  discount_price,
  attr: { attr_factory },
  sale_control: { view_price },
})
const zone = readAs(
  [
    goods('阿莫西林胶囊', '19.80', '华北药厂'),
    goods('氯雷他定片', '15.00', '华北药厂', 0),
    goods('布洛芬缓释胶囊', '9.90', '示例药业'),
  ],
  [noGoods],
)

beforeEach(() => {
  setActivePinia(createPinia())
  renewToken('abc')
})

test.each([
  [{ keyword: ' 胶囊 ' }, ['阿莫西林胶囊', '布洛芬缓释胶囊']],
  [{ keyword: '华北' }, ['阿莫西林胶囊', '氯雷他定片']],
  // Nor does a search tell a price that the customer may not see.
  [{ min_price: '10', max_price: '19.8' }, ['阿莫西林胶囊']],
  [{ order: 'discount_price', sort: 'asc' }, ['布洛芬缓释胶囊', '阿莫西林胶囊', '氯雷他定片']],
  [{ order: 'discount_price', sort: 'desc' }, ['阿莫西林胶囊', '布洛芬缓释胶囊', '氯雷他定片']],
] as const)('%# goods of a zone found by %o', (wanted, names) => {
  const all = { keyword: '', order: '', sort: '', min_price: '', max_price: '' } as const
  expect(findGoods(zone, { ...all, ...wanted }).map(({ goods_name }) => goods_name)).toEqual(names)
})
