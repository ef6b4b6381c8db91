// @vitest-environment node
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../catalogue/catalogue'
import { createShop } from '../shop'

const { state, fetch } = createShop()

/** All prices in the answer that a member gets. An unknown name asks as a guest. */
async function pricesTold(username: string, path: string, fields: Record<string, string>) {
  const member = state.members.find((other) => other.username === username)
  const body = new URLSearchParams({ ...fields, token: member ? state.logIn(member) : '' })
  const response = await fetch(new Request(`http://shop${path}`, { method: 'POST', body }))
  return [...(await response.text()).matchAll(/"\w*(?:price|money)\w*":"?\d[\d.]*/gi)].map(([found]) => found)
}

const sku_id = (name: string) => String(mainSku(goodsNamed(name)).sku_id)

test.each<[path: string, Record<string, string>]>([
  ['/api/goodssku/page', { page_size: '0' }],
  ['/api/goodssku/recommend', {}],
  // A discount, wholesale prices, a trade-up, a package, and the price with a customer card.
  ['/api/goodssku/detail', { sku_id: sku_id('布洛芬缓释胶囊') }],
  ['/api/goodssku/info', { sku_id: sku_id('板蓝根颗粒') }],
  ['/api/goodssku/info', { sku_id: sku_id('阿托伐他汀钙片') }],
  ['/bundling/api/bundling/lists', { sku_id: sku_id('布洛芬混悬液') }],
  ['/supermember/api/membercard/recommendcard', { sku_id: sku_id('乙酰半胱氨酸颗粒') }],
])('%s with %j sends prices only to customers who may see them', async (path, fields) => {
  expect(await pricesTold('', path, fields)).toEqual([])
  expect(await pricesTold('xinyuan', path, fields)).toEqual([])
  expect(await pricesTold('jiren', path, fields)).not.toEqual([])
})

test('prices of goods outside a customer’s business scope stay hidden', async () => {
  const fields = { keyword: '胰岛素', page_size: '0' }
  expect(await pricesTold('kangning', '/api/goodssku/page', fields)).toEqual([])
  expect(await pricesTold('jiren', '/api/goodssku/page', fields)).not.toEqual([])
  // A salesman who orders for this customer sees the same.
  const { bindings } = state.staff
  const salesman = state.members.find(({ username }) => username === 'linxiao')?.member_id ?? 0
  expect(await pricesTold('linxiao', '/api/goodssku/page', fields)).toEqual([])
  bindings.delete(salesman)
  expect(await pricesTold('linxiao', '/api/goodssku/page', fields)).not.toEqual([])
})
