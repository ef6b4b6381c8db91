import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()

const reconnect = () => app.page.evaluate(() => dispatchEvent(new Event('online')))

test('a screen comes by itself when each of its files was lost at first', async () => {
  const { page } = app
  const start = await (await page.request.get('/')).text()
  const lost = new Set<string>()
  await page.route('**/assets/*', (route) => {
    const { pathname } = new URL(route.request().url())
    if (start.includes(pathname) || lost.has(pathname)) return route.continue()
    lost.add(pathname)
    return route.abort()
  })
  await app.openAs('kangning', '/pages/goods/cart/cart')
  const isThere = async () => {
    await reconnect()
    return page.getByText('购物车还是空的').isVisible()
  }
  await expect.poll(isThere, { timeout: 30_000 }).toBe(true)
  expect(lost.size).toBeGreaterThan(1)
})

test('lost pictures come when the connection returns', async () => {
  const { page } = app
  let isLost = true
  await page.route(/\.(png|jpg|svg)$/, (route) => (isLost ? route.abort() : route.continue()))
  await app.openAs('kangning', '/pages/index/index/index')
  const icons = page.getByRole('navigation', { name: '底部导航' }).locator('img')
  const missing = () =>
    icons.evaluateAll(
      (all) => all.filter((icon) => icon instanceof HTMLImageElement && !icon.naturalWidth).length,
    )
  await expect.poll(missing).toBeGreaterThan(0)
  isLost = false
  await reconnect()
  await expect.poll(missing).toBe(0)
})

test('the second tap of a double tap on a dialog’s button reaches nothing below it', async () => {
  const { page, shop } = app
  await app.openAs('kangning', '/pages/order/list/list')
  await page.getByRole('tab', { name: '待收货' }).tap()
  await app.button('确认收货').first().tap()
  await app.button('确定').waitFor()
  // A new dialog takes no taps for a moment.
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  const box = await app.button('确定').boundingBox()
  if (!box) throw new Error('no dialog')
  const tap = () => page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2)
  await tap()
  await tap()
  await app.told('收货成功')
  expect(new URL(page.url()).pathname).toBe('/pages/order/list/list')
  expect(shop.state.carts.linesOf(app.memberOf('kangning').member_id)).toEqual([])
})

test('a sheet takes no taps while it slides in, also where a slow phone begins late with that', async () => {
  const { page } = app
  const { sku_id } = mainSku(goodsNamed('复方丹参片'))
  await app.openAs('kangning', `/pages/goods/detail/detail?sku_id=${sku_id}`)
  await app.button('加入购物车').waitFor()
  /** Where its lower edge is then. */
  const free = page.evaluate(() => {
    let isDrawn = false
    return new Promise<number>((resolve) => {
      new MutationObserver(() => {
        const sheet = document.querySelector('.bottom-sheet')
        if (sheet && !isDrawn) {
          isDrawn = true
          for (const end = Date.now() + 500; Date.now() < end;);
        } else if (sheet && !document.querySelector('.app__guard')) {
          resolve(Math.round(sheet.getBoundingClientRect().bottom))
        }
      }).observe(document.body, { subtree: true, childList: true })
    })
  })
  await app.button('加入购物车').tap()
  expect(await free).toBe(page.viewportSize()?.height)
})
