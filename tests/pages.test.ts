import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, told, openAs, memberOf } = app

const builder = '/otherpages/diy/diy/diy'

test('a composed page shows the customer’s store with its phone number, and coupons', async () => {
  const { page, shop } = app
  await openAs('jiren', '/')
  await button('门店服务').tap()
  await page.getByRole('heading', { name: '西湖提货点' }).waitFor()
  await button('拨打电话 400-000-0000').waitFor()

  const held = () => shop.state.coupons.usable(memberOf('jiren').member_id).map(({ type }) => type.name)
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  await button('领取 全场满减券').tap()
  await told('系统繁忙，请稍后再试')
  await button('领取 全场满减券').tap()
  await told('领取成功')
  expect(held()).toEqual(['全场满减券'])
  await button('去使用 全场满减券').tap()
  await page.waitForURL('**/pages/goods/list/list')
})

test('the store that a customer has chosen or looks at is sent with every request', async () => {
  const { page } = app
  await page.goto('/otherpages/index/storelist/storelist')
  const asked = page.waitForRequest('**/api/diyview/info')
  await page.getByRole('button', { name: /^城北提货点/ }).tap()
  expect(new URLSearchParams((await asked).postData() ?? '').get('store_id')).toBe('2')

  await page.goto(`${builder}?name=SERVICES`)
  await page.getByRole('heading', { name: '城北提货点' }).waitFor()
  await button('切换门店').tap()
  await button('查看门店：滨江提货点').tap()
  await page.getByRole('region', { name: '门店信息' }).getByRole('heading', { name: '滨江提货点' }).waitFor()
  await page.goBack()
  await page.goBack()
  await page.getByRole('heading', { name: '滨江提货点' }).waitFor()
})

test('tabs around a page show the goods of each category, and keep their place', async () => {
  const { page } = app
  const asked: string[] = []
  page.on('request', (request) => {
    const { category_id, page } = Object.fromEntries(new URLSearchParams(request.postData() ?? ''))
    if (request.url().endsWith('/api/goodssku/page')) asked.push(`${category_id}:${page}`)
  })
  await openAs('jiren', `${builder}?name=CATEGORIES`)
  const tab = (name: string) => page.getByRole('tab', { name })
  await tab('中成药').tap()
  await page.getByRole('button', { name: /板蓝根颗粒/ }).tap()
  await page.waitForURL('**/pages/goods/detail/detail**')
  await page.goBack()
  await expect.poll(() => tab('中成药').getAttribute('aria-selected')).toBe('true')
  await page.getByRole('button', { name: /板蓝根颗粒/ }).waitFor()

  await tab('精选').tap()
  await page.getByRole('heading', { name: '预售专区' }).waitFor()
  await tab('中成药').tap()
  await expect.poll(() => asked).toEqual(['2:1', '2:2'])
})

test('a page that was refused can be loaded again, and an address without a page leads home', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/diyview/info', { kind: 'refuse', times: 1 })
  await page.goto(`${builder}?name=PROMOTIONS，回T退订`)
  await button('重试').tap()
  await page.getByRole('heading', { name: '拼团专区' }).waitFor()
  for (const path of [builder, '/otherpages/index/storedetail/storedetail']) {
    await page.goto(path)
    await page.waitForURL('**/pages/index/index/index')
  }
})
