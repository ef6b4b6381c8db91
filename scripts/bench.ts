import { chromium, type CDPSession, type Locator, type Page } from 'playwright-core'
import { catalogue } from '../shop/catalogue/catalogue.ts'
import { phone, startApp } from '../tests/support/server.ts'
import { findChromium } from './findChromium.ts'

/** Measures the built app on a phone that is four times slower than this machine, and on a slow mobile network. */
const browser = await chromium.launch({ executablePath: findChromium() })

/** A photo, like those of real shops. A phone takes much longer to paint the development shop's drawings. */
async function takePhoto() {
  const page = await browser.newPage()
  const address = await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 400
    const context = canvas.getContext('2d')
    for (let index = 0; context && index < 400; index++) {
      context.fillStyle = `hsl(${index * 7} 60% ${30 + (index % 50)}%)`
      context.fillRect((index * 37) % 400, (index * 91) % 400, 90, 60)
    }
    return canvas.toDataURL('image/jpeg', 0.7)
  })
  await page.close()
  return Buffer.from(address.split(',')[1] ?? '', 'base64')
}

const photo = await takePhoto()
const app = await startApp(photo)

declare global {
  interface Window {
    /** Resolves when the next frame is painted. */
    painted: () => Promise<void>
    /** When the first advert showed. */
    advert?: number
  }
}

/** Each measurement closes its phone, whose slowed processor would disturb the next. */
async function openPhone(): Promise<{ page: Page; devTools: CDPSession }> {
  const context = await browser.newContext({ ...phone, baseURL: app.url })
  await context.addInitScript(() => {
    // The message waits for the frame, but not for the answers that have arrived meanwhile, as a timer would.
    window.painted = () =>
      new Promise((resolve) => {
        requestAnimationFrame(() => {
          const { port1, port2 } = new MessageChannel()
          port1.onmessage = () => resolve()
          port2.postMessage(undefined)
        })
      })
  })
  const page = await context.newPage()
  const devTools = await context.newCDPSession(page)
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { page, devTools }
}

async function measureStart() {
  const { page, devTools } = await openPhone()
  await devTools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1_600_000 / 8,
    uploadThroughput: 750_000 / 8,
  })
  await page.addInitScript(() => {
    // The browser reports when pictures with this attribute are painted.
    new MutationObserver(() => {
      document.querySelector('.advert-carousel img:not([elementtiming])')?.setAttribute('elementtiming', '')
    }).observe(document, { childList: true, subtree: true })
    new PerformanceObserver((list) => {
      const [advert]: (PerformanceEntry & { renderTime?: number })[] = list.getEntries()
      window.advert ??= advert?.renderTime
    }).observe({ type: 'element' })
  })
  await page.goto('/', { waitUntil: 'commit' })
  await page.waitForFunction(() => window.advert)
  const [painted = NaN, shown = NaN] = await page.evaluate(() => [
    performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
    window.advert,
  ])
  const files = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .map((file): { name: string; startTime: number; encodedBodySize?: number } => file.toJSON()),
  )
  await page.context().close()
  const size = (extension: string) =>
    files
      .filter(({ name, startTime }) => name.endsWith(extension) && startTime < shown)
      .reduce((sum, { encodedBodySize = 0 }) => sum + encodedBodySize / 1000, 0)
  return { js: size('.js'), css: size('.css'), painted, shown }
}

/** Milliseconds from a tap on a control until the next screen is painted. */
const timeTap = (page: Page, control: string, screen: string) =>
  page.getByRole('button', { name: control, exact: true }).evaluate(async (button, title) => {
    const start = performance.now()
    if (button instanceof HTMLElement) button.click()
    do await window.painted()
    while (document.title !== title)
    return performance.now() - start
  }, screen)

/** The value that a share of the numbers stays below: half of them for the median. */
const quantile = (numbers: number[], share = 0.5) =>
  numbers.sort((a, b) => a - b)[Math.floor(numbers.length * share)] ?? NaN

/** Milliseconds from a tap on a control until the element is painted with a new text. */
const timeChange = (control: Locator, element: string, before: string) =>
  control.evaluate(
    async (button, [selector = '', text]) => {
      const start = performance.now()
      if (button instanceof HTMLElement) button.click()
      do await window.painted()
      while ((document.querySelector(selector)?.textContent ?? '').trim() === text)
      return performance.now() - start
    },
    [element, before],
  )

async function measureScreens() {
  const { page, devTools } = await openPhone()
  const heap = async () => {
    await devTools.send('HeapProfiler.collectGarbage')
    return (await devTools.send('Runtime.getHeapUsage')).usedSize / 1_000_000
  }
  const times: { opening: number; leaving: number }[] = []
  const openAndLeave = async (count: number) => {
    for (let index = 0; index < count; index++) {
      const opening = await timeTap(page, '立即注册', '注册')
      // Users look at a screen before they leave it.
      await page.waitForTimeout(100)
      times.push({ opening, leaving: await timeTap(page, '返回', '登录') })
      await page.waitForTimeout(100)
    }
  }
  await page.goto('/otherpages/login/login/login', { waitUntil: 'networkidle' })
  // Warm-up: loads the code and lets the browser cache what it compiles.
  await openAndLeave(25)
  times.length = 0
  const before = await heap()
  await openAndLeave(50)
  const after = await heap()
  await page.context().close()
  return {
    opening: quantile(times.map((time) => time.opening)),
    leaving: quantile(times.map((time) => time.leaving)),
    before,
    after,
  }
}

const cartSize = 200

/** A phone on which a customer who may buy everything is logged in. */
async function openCustomersPhone() {
  const { members, logIn } = app.shop.state
  const customer = members.find(({ username }) => username === 'jiren')
  if (!customer) throw new Error('no customer')
  const { page } = await openPhone()
  const token = JSON.stringify(logIn(customer))
  await page.addInitScript((text) => localStorage.setItem('token', text), token)
  return { page, customer }
}

/** The milliseconds that 95 % of the frames stay below while the screen scrolls. */
async function measureScrolling(page: Page) {
  const frames = await page.locator('.screen').evaluate(async (screen) => {
    const times: number[] = []
    for (let last = performance.now(); times.length < 300; last += times.at(-1) ?? 0) {
      screen.scrollBy(0, 50)
      await new Promise(requestAnimationFrame)
      times.push(performance.now() - last)
    }
    return times
  })
  return quantile(frames, 0.95)
}

/** Opening a long cart, changing a quantity in it, and scrolling it. */
async function measureCart() {
  const { page, customer } = await openCustomersPhone()
  const { carts, stock } = app.shop.state
  const skus = catalogue
    .flatMap((goods) => (goods.discontinued ? [] : goods.skus))
    .filter((sku) => stock.of(sku) > 60 * (sku.goods.pack ?? 1))
  for (const sku of skus.slice(0, cartSize)) carts.put(customer.member_id, sku, sku.goods.pack ?? 1)

  // Once nothing else arrives, the app loads the code of its tabs, and that of the login last.
  const codeArrives = page.waitForResponse(/\/assets\/login-.*\.js$/)
  await page.goto('/pages/member/index/index')
  await codeArrives
  await page.waitForLoadState('networkidle')
  const quantity = page.locator('.number-box__value').first()

  const opening = await timeChange(page.getByRole('button', { name: '购物车' }), '.number-box__value', '')
  const taps: number[] = []
  for (let count = 0; count < 20; count++) {
    // The last quantity is saved in this time.
    await page.waitForTimeout(500)
    const before = await quantity.innerText()
    taps.push(await timeChange(page.getByLabel('增加').first(), '.number-box__value', before))
  }
  const frame = await measureScrolling(page)
  await page.context().close()
  return { opening, tap: quantile(taps), frame }
}

/** Scrolling a list of 1,000 goods, made by repeating the shop's, and opening one of them. */
async function measureGoods() {
  const { page } = await openCustomersPhone()
  await page.route('**/api/goodssku/page', async (route) => {
    const postData = route.request().postData()?.replace('page_size=10', 'page_size=1000')
    const reply: { data: { list: object[] } } = await (await route.fetch({ postData })).json()
    const { list } = reply.data
    for (let index = 0; list.length && list.length < 1000; index++) {
      list.push({ ...list[index], sku_id: list.length })
    }
    await route.fulfill({ json: reply })
  })
  await page.goto('/pages/goods/list/list', { waitUntil: 'networkidle' })
  const first = page.locator('.goods-card__name').first()
  const name = (await first.textContent())?.trim() ?? ''
  const frame = await measureScrolling(page)
  await page.locator('.screen').evaluate((screen) => screen.scrollTo(0, 0))
  await first.filter({ hasText: name }).waitFor()

  const openings: number[] = []
  for (let index = 0; index < 15; index++) {
    openings.push(await timeTap(page, name, name))
    await page.waitForTimeout(100)
    await timeTap(page, '返回', '商品列表')
    await page.waitForTimeout(100)
  }
  await page.context().close()
  // The first openings also load the code.
  return { frame, opening: quantile(openings.slice(5)) }
}

// A single start says little.
const starts: Awaited<ReturnType<typeof measureStart>>[] = []
while (starts.length < 5) starts.push(await measureStart())
const screens = await measureScreens()
const goods = await measureGoods()
const cart = await measureCart()
await browser.close()
app.stop()

const growth = (screens.after / screens.before - 1) * 100
const rows: [what: string, value: number, unit: string, goal?: number][] = [
  ['First load, JS', quantile(starts.map(({ js }) => js)), 'kB', 100],
  ['First load, CSS', quantile(starts.map(({ css }) => css)), 'kB', 25],
  ['First paint', quantile(starts.map(({ painted }) => painted)), 'ms', 500],
  ['First advert shows', quantile(starts.map(({ shown }) => shown)), 'ms', 1500],
  ['Opening a screen', screens.opening, 'ms', 100],
  ['Leaving a screen', screens.leaving, 'ms', 100],
  [`Opening a cart of ${cartSize} lines`, cart.opening, 'ms', 1000],
  ['A new quantity in it shows', cart.tap, 'ms', 100],
  ['Frames while it scrolls, 95% below', cart.frame, 'ms', 50],
  ['Opening one of 1,000 goods', goods.opening, 'ms', 100],
  ['Frames while they scroll, 95% below', goods.frame, 'ms', 50],
  [`Heap after 50 screens (${screens.after.toFixed(1)} MB)`, growth, '%', 10],
]
for (const [what, value, unit, goal] of rows) {
  const verdict = goal === undefined ? '' : `  ${value <= goal ? 'within' : 'MISSES'} ${goal} ${unit}`
  console.log(`${what.padEnd(36)}${value.toFixed(0).padStart(6)} ${unit}${verdict}`)
}
