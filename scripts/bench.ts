import { chromium, type CDPSession, type Page } from 'playwright-core'
import { phone, startApp } from '../tests/support/server.ts'
import { findChromium } from './findChromium.ts'

/** Measures the built app on a phone that is four times slower than this machine, and on a slow mobile network. */
const app = await startApp()
const browser = await chromium.launch({ executablePath: findChromium() })

async function openPhone(): Promise<{ page: Page; devTools: CDPSession }> {
  const context = await browser.newContext({ ...phone, baseURL: app.url })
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
    const timer = setInterval(() => {
      const advert = document.querySelector<HTMLImageElement>('.advert-carousel img')
      if (!advert?.complete || !advert.naturalWidth) return
      clearInterval(timer)
      // It is drawn with the next frame.
      requestAnimationFrame(() => performance.mark('advert'))
    }, 10)
  })
  await page.goto('/', { waitUntil: 'networkidle' })
  const shown = await page.evaluate(() => performance.getEntriesByName('advert')[0]?.startTime ?? NaN)
  const files = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .map((file): { name: string; startTime: number; encodedBodySize?: number } => file.toJSON()),
  )
  const size = (extension: string) =>
    files
      .filter(({ name, startTime }) => name.endsWith(extension) && startTime < shown)
      .reduce((sum, { encodedBodySize = 0 }) => sum + encodedBodySize / 1000, 0)
  return { js: size('.js'), css: size('.css'), shown }
}

/** Milliseconds from a tap on a control until the next screen is painted. */
const timeTap = (page: Page, control: string, screen: string) =>
  page.getByRole('button', { name: control }).evaluate(async (button, title) => {
    const start = performance.now()
    if (button instanceof HTMLElement) button.click()
    do await new Promise(requestAnimationFrame)
    while (document.title !== title)
    await new Promise((resolve) => setTimeout(resolve))
    return performance.now() - start
  }, screen)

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
      times.push({ opening, leaving: await timeTap(page, '返回', '登录') })
    }
  }
  await page.goto('/otherpages/login/login/login', { waitUntil: 'networkidle' })
  // Warm-up: loads the code and lets the browser cache what it compiles.
  await openAndLeave(25)
  times.length = 0
  const before = await heap()
  await openAndLeave(50)
  const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[Math.floor(numbers.length / 2)] ?? NaN
  return {
    opening: median(times.map((time) => time.opening)),
    leaving: median(times.map((time) => time.leaving)),
    before,
    after: await heap(),
  }
}

const start = await measureStart()
const screens = await measureScreens()
await browser.close()
app.stop()

const growth = (screens.after / screens.before - 1) * 100
const rows: [what: string, value: number, unit: string, goal?: number][] = [
  ['First load, JS', start.js, 'kB', 100],
  ['First load, CSS', start.css, 'kB', 25],
  ['First advert shows', start.shown, 'ms', 1500],
  ['Opening a screen', screens.opening, 'ms', 100],
  ['Leaving a screen', screens.leaving, 'ms', 100],
  [`Heap after 50 screens (${screens.after.toFixed(1)} MB)`, growth, '%', 10],
]
for (const [what, value, unit, goal] of rows) {
  const verdict = goal === undefined ? '' : `  ${value <= goal ? 'within' : 'MISSES'} ${goal} ${unit}`
  console.log(`${what.padEnd(34)}${value.toFixed(0).padStart(6)} ${unit}${verdict}`)
}
