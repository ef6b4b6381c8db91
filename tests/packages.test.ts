import { afterEach, expect, test } from 'vitest'
import { packages } from '../shop/catalogue/offers/bundlings.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const cartOf = (username: string) => app.shop.state.carts.setsOf(app.memberOf(username).member_id)

const offered = packages.length
afterEach(() => void packages.splice(offered))

test('chosen numbers of packages stay while further ones load, and go into the cart', async () => {
  const { page } = app
  const [first] = packages
  if (!first) throw new Error('no packages')
  for (let number = 1; number <= 20; number++) {
    packages.push({ ...first, bl_id: 100 + number, name: `组合${number}号` })
  }
  await app.openAs('jiren', '/tosubcontract/combinedPackage/combinedPackage')
  const card = page.getByRole('article').filter({ has: app.button(first.name) })
  await card.getByLabel('数量').fill('3')
  await card.getByLabel('数量').blur()
  await app.button('组合14号').scrollIntoViewIfNeeded()
  await app.button('组合20号').waitFor()
  expect(await card.getByLabel('数量').inputValue()).toBe('3')
  await card.getByRole('button', { name: '加入购物车' }).dblclick()
  await app.told('加入购物车成功')
  expect(cartOf('jiren')).toMatchObject([{ pack: first, num: 3 }])
})

test('a package that can’t be supplied says so, and one that is withdrawn stays on the screen', async () => {
  const { page, shop } = app
  const [, pack] = packages
  const part = pack?.parts[0]?.goods.skus[0]
  if (!pack || !part) throw new Error('no packages')
  const address = `/promotionpages/combo/detail/detail?bl_id=${pack.bl_id}`
  await app.openAs('jiren', address)
  await app.button('加入购物车').tap()
  await app.told('加入购物车成功')
  shop.state.stock.take(part, part.stock - 1)
  await page.reload()
  expect(await app.button('库存不足').isDisabled()).toBe(true)

  await page.getByRole('article').first().getByRole('button').tap()
  await page.waitForURL('**/pages/goods/detail/detail?*')
  const path = '/bundling/api/bundling/detail'
  shop.state.faults.set(path, { kind: 'refuse', message: '该套餐已下架', times: 1 })
  await page.goBack()
  await app.told('该套餐已下架')
  await page.getByText(pack.name).waitFor()
})

test.each([
  ['huangou', '换购'],
  ['newdiscount', '特价'],
])('%s lists goods marked "%s", which are searched and go into the cart', async (list, mark) => {
  const { page } = app
  await app.openAs('jiren', `/tosubcontract/${list}/list/list?keyword=没有这种药`)
  await page.getByText('暂无商品').waitFor()
  await app.button('清空').tap()
  const card = page.getByRole('article').filter({ hasText: mark }).first()
  const name = await card.getByRole('heading').innerText()
  await page.getByRole('searchbox').fill(name)
  await page.getByRole('searchbox').press('Enter')
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await card.getByRole('button', { name: '加入购物车' }).tap()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确定|加入购物车/ })
    .tap()
  await app.told('加入购物车成功')
  await card.getByRole('button', { name: /已有/ }).waitFor()
})
