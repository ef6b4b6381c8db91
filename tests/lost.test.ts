/*
 * Opens the shop in a browser while files go missing or taps come too early, and checks that the
 * screens recover and nothing happens twice. Most tests intercept requests, and variables captured
 * by the handlers decide what is lost and count it. A new version is played on top of an open
 * page, so it is published after the first screen is there. The last two tests leave the network
 * alone and deal with taps while a dialog closes or a sheet slides in.
 */
import { extname } from 'node:path'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { canEvaluate } from '../shop/orders/evaluation.ts'
import { isShopPath } from '../shop/paths.ts'
import { useApp } from './support/app.ts'

const app = useApp()

const reconnect = () => app.page.evaluate(() => dispatchEvent(new Event('online')))

test('a screen opens by itself even if each of its files was lost at first, or answered with a page', async () => {
  const { page } = app
  await page.clock.install()
  const start = await (await page.request.get('/')).text()
  /** How each lost file was requested. Most browsers never request a module again that was lost as a script. */
  const lost = new Map<string, string>()
  await page.route('**/assets/*', (route) => {
    const { pathname } = new URL(route.request().url())
    const lostAs = lost.get(pathname)
    // Files named in the start page pass. Of the rest, one first lost as a script stays lost
    // however often it is requested, while one first requested in another way comes the second
    // time.
    if (start.includes(pathname) || (lostAs && lostAs !== 'script')) return route.continue()
    lost.set(pathname, lostAs ?? route.request().resourceType())
    // Every third one is never answered.
    if (lost.size % 3 === 0) return
    return extname(pathname) === '.css'
      ? route.fulfill({ contentType: 'text/html', body: '<!doctype html>' })
      : route.abort()
  })
  await app.openAs('kangning', '/pages/goods/cart/cart')
  const isThere = async () => {
    // Each poll moves the page's clock by 30 seconds but waits two real ones. About fifteen polls
    // fit in the timeout, which is some 7.5 minutes for the page.
    await page.clock.fastForward(30_000)
    return page.getByText('购物车还是空的').isVisible()
  }
  // Requests under way need their time, or they would count as lost.
  await expect.poll(isThere, { timeout: 30_000, interval: 2000 }).toBe(true)
  expect(lost.size).toBeGreaterThan(1)
  const isStyled = () => [...document.styleSheets].every(({ cssRules }) => cssRules.length)
  await expect.poll(() => page.evaluate(isStyled)).toBe(true)
})

test('the app opens even if one of its first files was lost, which iPhones only load again after a fetch', async () => {
  const { page } = app
  const fetched = new Set<string>()
  await page.route(/assets\/(start|rolldown)/, (route) => {
    const request = route.request()
    // The fetch itself gets through, since its address is added before the check. From then on the
    // same address, query included, is served to scripts as well.
    if (request.resourceType() === 'fetch') fetched.add(request.url())
    return fetched.has(request.url()) ? route.continue() : route.abort()
  })
  await page.goto('/')
  // If the browser itself has given up the file, as older ones do, reloading the page helps.
  const isThere = async () => {
    if (fetched.size) await page.reload()
    return page.getByRole('navigation', { name: '底部导航' }).isVisible()
  }
  await expect.poll(isThere, { timeout: 30_000, interval: 2000 }).toBe(true)
  expect(fetched.size, 'lost files').toBeGreaterThan(0)
})

/**
 * Publishes a new version of the app: its page begins with a different file, and the files of the open version are gone. While
 * it is `stale`, the browser still opens a copy of the old page. Returns how many old files were requested in vain, and how often
 * the page was loaded.
 */
async function publish({ missing = { status: 404, body: '' }, stale = false } = {}) {
  const { page } = app
  const seen = { lost: 0, loads: 0, stale }
  let isOld = true
  // Read before the handler for pages is in place, so this is the unchanged page, and the list of
  // files that still come.
  const start = await (await page.request.get('/')).text()
  await page.route('**/assets/*', (route) => {
    if (!isOld || start.includes(new URL(route.request().url()).pathname)) return route.continue()
    seen.lost++
    return route.fulfill(missing)
  })
  const isPage = ({ pathname }: URL) => !extname(pathname) && !isShopPath(pathname)
  await page.route(isPage, (route) => {
    const isOpened = route.request().isNavigationRequest()
    if (isOpened) {
      seen.loads++
      // Decided at each page load, from the value that the flag has at that moment. Once the new
      // page is loaded, files are served again.
      isOld = seen.stale
    }
    // A script source ending in start.js would end in start.js?new, while its path stays the same.
    // A request that isn't a navigation gets this new page even while the browser still opens the
    // old one.
    const body = isOpened && isOld ? start : start.replace(/(src="[^"]+\.js)"/, '$1?new"')
    return route.fulfill({ contentType: 'text/html', body })
  })
  return seen
}

// With undefined, the default applies, an empty 404. The other case answers with status 200, so
// the status alone doesn't reveal the loss.
test.each([
  ['missing', undefined],
  ['answered with a page', { status: 200, body: '<!doctype html>', contentType: 'text/html' }],
])('after a new version, screens open by themselves, even if the old files are %s', async (_, missing) => {
  const { page } = app
  await app.openAs('kangning', '/pages/index/index/index')
  await page.getByText('领券中心').waitFor()
  const seen = await publish({ missing })
  // Files that are only loaded ahead don't reload the page.
  await expect.poll(() => seen.lost).toBeGreaterThan(3)
  expect(seen.loads).toBe(0)
  await page.getByText('领券中心').tap()
  await page.getByText('满300.00元可用').first().waitFor()
  expect(seen.loads).toBe(1)
  await page.goBack()
  await page.getByText('领券中心').waitFor()

  // The browser restores the tab, with the old page from its cache.
  seen.stale = true
  await page.goto('/pages/index/index/index')
  // The flag has to hold until the old page is loaded, and to be off before the tap, whose reload
  // then brings the new one. The loads go from 1 to 2 and then 3; going back added none.
  seen.stale = false
  await page.getByText('领券中心').tap()
  await page.getByText('满300.00元可用').first().waitFor()
  expect(seen.loads).toBe(3)
})

test('after a new version a popup opens at the second tap', async () => {
  const { page } = app
  await app.openAs('kangning', '/pages/goods/list/list')
  const add = page.getByRole('button', { name: '加入购物车' }).first()
  await add.waitFor()
  const seen = await publish()
  await add.tap()
  await expect.poll(() => seen.loads).toBe(1)
  // The reload discarded the first tap, so another is needed. Now the new page is open, and the
  // popup's files come without a further reload.
  await add.tap()
  await page.getByRole('dialog').waitFor()
  expect(seen.loads).toBe(1)
})

test('after a new version, the page isn’t reloaded while a customer would lose entries', async () => {
  const { page, shop } = app
  const order = shop.state.orders.of(app.memberOf('kangning').member_id).find(canEvaluate)
  await app.openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order?.order_id}`)
  const album = page.waitForEvent('filechooser')
  await app.button('添加图片').first().tap()
  await (await album).setFiles('public/icon-192.png')
  const photo = page.getByRole('img', { name: '评价图片1' })
  await photo.waitFor()
  const seen = await publish()
  // This tap needs a file that is gone. With an unsent photo on the page, the customer is told of
  // the failure instead of the page being reloaded.
  await photo.tap()
  await app.told('网络异常')
  expect(seen).toMatchObject({ loads: 0, lost: expect.any(Number) })
  await photo.waitFor()
})

test('an order submitted right after a new version has come is made once and can be paid', async () => {
  const { page, shop } = app
  const earlier = shop.state.orders.all.length
  shop.state.carts.put(app.memberOf('kangning').member_id, mainSku(goodsNamed('复方丹参片')), 12)
  await app.openAs('kangning', '/pages/goods/cart/cart')
  await page.getByLabel('全选').check()
  // The customer reloads the page before the checkout's code has come.
  await page.route('**/assets/payment-*.js', () => void page.reload(), { times: 1 })
  // The tap requests the payment code, which the handler leaves unanswered while it reloads the
  // page. It applies once, so the same file comes after the reload.
  await page.getByRole('button', { name: /结算/ }).tap()
  await app.button('提交订单').waitFor()
  await publish()
  await app.button('提交订单').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // Orders from before the test are cut off. The array of one then demands a single new order,
  // already paid.
  expect(shop.state.orders.all.slice(earlier)).toMatchObject([{ status: 'paid' }])
})

test('if reloading the page doesn’t help, it is only reloaded once', async () => {
  const { page } = app
  await app.openAs('kangning', '/pages/index/index/index')
  await page.getByText('领券中心').waitFor()
  const seen = await publish({ stale: true })
  await page.getByText('领券中心').tap()
  await expect.poll(() => seen.loads).toBe(1)
  // Noted before the retry, so that a rising count proves a new attempt at the files while the
  // page loads stay at 1.
  const before = seen.lost
  await app.button('重试').tap()
  await expect.poll(() => seen.lost).toBeGreaterThan(before)
  await app.button('重试').waitFor()
  expect(seen.loads).toBe(1)
})

test('lost pictures come when the connection returns', async () => {
  const { page } = app
  let isLost = true
  await page.route(/\.(png|jpg|svg)$/, (route) => (isLost ? route.abort() : route.continue()))
  await app.openAs('kangning', '/pages/index/index/index')
  const icons = page.getByRole('navigation', { name: '底部导航' }).locator('img')
  // An image that failed or is still loading has a natural width of 0, so the count is polled both
  // times.
  const missing = () =>
    icons.evaluateAll(
      (all) => all.filter((icon) => icon instanceof HTMLImageElement && !icon.naturalWidth).length,
    )
  await expect.poll(missing).toBeGreaterThan(0)
  isLost = false
  // However often the connection is lost, one dialog says so.
  for (const type of ['offline', 'offline'])
    await page.evaluate((name) => dispatchEvent(new Event(name)), type)
  await app.button('确定').tap()
  // The loss was switched off before this event, since new attempts would otherwise fail again.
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
  // Taps a point on the screen and not the button: the second tap hits whatever is there once the
  // dialog has gone, whereas a tap on the button would wait for it.
  const tap = () => page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2)
  await tap()
  await tap()
  await app.told('收货成功')
  expect(new URL(page.url()).pathname).toBe('/pages/order/list/list')
  expect(shop.state.carts.linesOf(app.memberOf('kangning').member_id)).toEqual([])
})

test('a sheet takes no taps while it slides in, even if a slow phone begins late', async () => {
  const { page } = app
  const { sku_id } = mainSku(goodsNamed('复方丹参片'))
  await app.openAs('kangning', `/pages/goods/detail/detail?sku_id=${sku_id}`)
  await app.button('加入购物车').waitFor()
  /** Where the lower edge of the sheet is when it begins to take taps. */
  const free = page.evaluate(() => {
    let isDrawn = false
    return new Promise<number>((resolve) => {
      new MutationObserver(() => {
        const sheet = document.querySelector('.bottom-sheet')
        if (sheet && !isDrawn) {
          isDrawn = true
          // Keeps the page's main thread busy for half a second before the sheet is first drawn. A
          // guard timed from its insertion could be gone before the slide had ended.
          for (const end = Date.now() + 500; Date.now() < end;);
        } else if (sheet && !document.querySelector('.app__guard')) {
          // Reached at a later change, once the guard is gone. In a window 800 high, a sheet still
          // sliding might have its edge at 950, while one at rest gives 800.
          resolve(Math.round(sheet.getBoundingClientRect().bottom))
        }
      }).observe(document.body, { subtree: true, childList: true })
    })
  })
  await app.button('加入购物车').tap()
  expect(await free).toBe(page.viewportSize()?.height)
})
