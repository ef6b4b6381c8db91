/*
 * Checks what a screen shows when the user returns to it or when the shop has changed meanwhile:
 * places in lists stay, while prices, stock, cart numbers and closed offers are brought up to
 * date. The tests share one app and change the shop's state behind the open page. Going back, a
 * faked visibility change or the bottom navigation then gives the page its chance to notice. A
 * reload in between would defeat the purpose, since it would fetch everything anyway.
 */
import { expect, test } from 'vitest'
import { catalogue, goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, openAs, memberOf } = app

test('a long list is still as it was after a look at its goods, without loading again', async () => {
  const { page } = app
  // Collects the page number of each request for the list, in order, so a second load from the
  // start would show up as another 1.
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    if (!request.url().endsWith('/api/goodssku/page')) return
    asked.push(new URLSearchParams(request.postData() ?? '').get('page'))
  })
  await openAs('jiren', '/pages/goods/list/list')
  const cards = page.locator('.goods-card__name')
  await cards.first().waitFor()
  // Scrolls on and tells how many pages have been asked for. As it is polled, it keeps scrolling
  // until the third request.
  const comesCloser = async () => {
    await page.locator('.screen').evaluate((screen) => screen.scrollBy(0, 3000))
    return asked.length
  }
  await expect.poll(comesCloser).toBeGreaterThan(2)
  const place = () => page.locator('.screen').evaluate(({ scrollTop }) => scrollTop)
  for (let visit = 1; visit <= 2; visit++) {
    const name = (await cards.last().textContent()) ?? ''
    // More rows may still arrive.
    const card = cards.filter({ hasText: name }).last()
    // Scrolled into view before the place is noted, so that the tap itself doesn't move the list
    // afterwards.
    await card.scrollIntoViewIfNeeded()
    const before = await place()
    await card.tap()
    await page.waitForURL('**/pages/goods/detail/detail?*')
    await button('加入购物车').first().waitFor()
    await page.goBack()
    await cards.last().waitFor()
    await expect.poll(place).toBeGreaterThanOrEqual(before)
    // The focus is still there, too, for users who can't see the list.
    expect(await page.locator('.goods-card__name:focus').textContent()).toBe(name)
  }
  // Two visits and two returns, yet the first page was asked for only once.
  expect(asked.filter((number) => number === '1')).toHaveLength(1)
})

test('the goods of the category tab are still where they were after a look at one of them', async () => {
  const { page } = app
  await openAs('kangning', '/pages/goods/category/category')
  const cards = page.locator('.quick-card')
  await cards.nth(4).waitFor()
  // Finds the scrolled parts inside the screen without naming them. Those at 0 are left out, so
  // one entry means that a single part has moved.
  const places = () =>
    page
      .locator('.screen *')
      .evaluateAll((parts) => parts.flatMap(({ scrollTop }) => (scrollTop > 0 ? Math.round(scrollTop) : [])))
  // With the fourth card at the top, the fifth is the one to tap.
  await cards.nth(3).evaluate((card) => card.scrollIntoView({ block: 'start' }))
  await expect.poll(places).toHaveLength(1)
  const before = await places()
  await cards.nth(4).locator('.card-target').tap()
  await page.waitForURL('**/pages/goods/detail/detail?*')
  await button('加入购物车').first().waitFor()
  await page.goBack()
  await cards.nth(4).waitFor()
  await expect.poll(places).toEqual(before)
})

test('after an approval, the category tab shows prices and sells, in the category that was chosen', async () => {
  const { page, shop } = app
  // Installed before the page opens, so that its timers can be moved on by 70 seconds later.
  await page.clock.install()
  await openAs('baihe', '/pages/goods/category/category')
  await button('营养保健').tap()
  await page.getByText('￥资质审核中').first().waitFor()
  const plus = page.getByRole('button', { name: /^增加：/ })
  expect(await plus.count()).toBe(0)
  // The approval happens in the shop alone, and the open page still shows the old state.
  for (const record of shop.state.qualifications.of(memberOf('baihe'))) record.status = 1
  await page.clock.fastForward(70_000)
  // The browser never really hides the page here, so the event is sent by hand to look like a
  // return.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('￥资质审核中').first().waitFor({ state: 'detached' })
  await expect.poll(() => button('营养保健').getAttribute('aria-pressed')).toBe('true')
  await plus.first().waitFor()
})

test('a user who comes back after the shop has ended its blind boxes reads so, and gets home', async () => {
  const { page, shop } = app
  await openAs('jiren', '/otherpages/blindBox/list/list')
  await page.getByRole('tab').first().waitFor()
  // Switched off only after the list has loaded, so the page has to find out on the user's return.
  shop.state.addons.blindbox = 0
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await app.told('商家未开启盲盒')
  await page.waitForURL('**/pages/index/index/index')
})

test('whichever screen with goods opens first, their buttons say how many are in the cart', async () => {
  const { page, shop } = app
  const { member_id } = memberOf('kangning')
  // Three of everything are in the cart, so it doesn't matter which goods a screen happens to
  // show.
  for (const sku of catalogue.flatMap(({ skus }) => skus)) shop.state.carts.put(member_id, sku, 3)
  const counts = page.getByRole('button', { name: /（已有3/ })
  const comesCloser = async () => {
    await page.locator('.screen').evaluate((screen) => screen.scrollBy(0, 500))
    return counts.count()
  }
  // Gives the home page a list of goods, as it is among the screens visited below.
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: {},
    value: [{ controller: 'GoodsList', sources: 'category', categoryId: '1' }],
  })
  for (const address of [
    '/',
    '/pages/goods/category/category',
    '/pages/goods/list/list',
    '/otherpages/member/card/card',
    '/otherpages/member/collection/collection',
    '/tosubcontract/newdiscount/list/list',
  ]) {
    await openAs('kangning', address)
    // The address in the message tells which screen failed.
    await expect.poll(comesCloser, { message: address }).toBeGreaterThan(0)
  }
}, 120_000)

test('after an order, the category tab shows what is left of its goods, even before the payment', async () => {
  const { page, shop } = app
  const sku = mainSku(goodsNamed('复方丹参片'))
  shop.state.carts.put(memberOf('kangning').member_id, sku, 12)
  const before = shop.state.stock.of(sku)
  await openAs('kangning', '/pages/goods/category/category')
  await button('中成药').tap()
  await button('心脑血管中药').tap()
  const card = page.locator('.quick-card').first()
  // The space after the number ends it, so that 88 isn't found in 880.
  await app.reads(`库存：${before} `, card)
  // Moving by the bottom navigation keeps the app loaded, unlike opening an address.
  const tab = (name: RegExp) =>
    page.getByRole('navigation', { name: '底部导航' }).getByRole('button', { name })
  await tab(/购物车$/).tap()
  await page.getByLabel('全选').check()
  await page.getByRole('button', { name: /结算/ }).tap()
  await button('提交订单').tap()
  await button('确认支付').tap()
  // The order has been submitted, but the payment is broken off.
  await button('取消').tap()
  await button('回到首页').tap()
  await tab(/分类$/).tap()
  // All 12 from the cart are taken off at once: a stock of 100 would now read 88.
  await app.reads(`库存：${before - 12} `, card)
})
