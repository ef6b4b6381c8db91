import { setTimeout as pause } from 'node:timers/promises'
import { chromium, type APIResponse, type BrowserContext, type Locator, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach, expect } from 'vitest'
import { findChromium } from '../../scripts/findChromium.ts'
import { homeLayout } from '../../shop/layouts/home.ts'
import type { Shop } from '../../shop/shop.ts'
import { phone, startApp } from './server.ts'

/** A fresh phone and the shop behind the app. */
interface Journey {
  page: Page
  context: BrowserContext
  /** The app's address. */
  url: string
  shop: Shop
}

/** An answer of the shop, as Playwright reads it. */
type Answer = Awaited<ReturnType<APIResponse['json']>>

interface Point {
  x: number
  y: number
}

declare global {
  interface Window {
    keepNotice: (text: string) => Promise<void>
    keepFault: (fault: string) => Promise<void>
  }
}

/** Without the popup advert, which would cover what a journey wants to tap. */
const quietHome = { ...homeLayout, global: { ...homeLayout.global, popWindow: undefined } }

/** Runs in the browser. Reports the text of every toast, and what no screen may do. */
function reportNotices() {
  /** Whether a popup lies above a toast. */
  function isBehind(toast: HTMLElement) {
    const { x, y, width, height } = toast.getBoundingClientRect()
    // Otherwise it wouldn't be found at its own place.
    toast.style.pointerEvents = 'auto'
    const parts = document.elementsFromPoint(x + width / 2, y + height / 2)
    toast.style.removeProperty('pointer-events')
    const above = parts.slice(0, Math.max(0, parts.indexOf(toast)))
    return above.some((part) => part.closest('.van-popup, .van-overlay, .modal'))
  }

  /** Whether the customer could go back from the result of a payment to the checkout, and pay again. */
  function leadsToCheckout() {
    const { screens = [] } = (history.state ?? {}) as { screens?: { address: string }[] }
    const [below, top] = screens.slice(-2).map(({ address }) => address)
    return top?.startsWith('/otherpages/pay/result/') && /\/payment(\?|$)/.test(below ?? '')
  }

  let last = ''
  new MutationObserver(() => {
    const toast = document.querySelector<HTMLElement>('.notice__box')
    const text = toast?.textContent.trim() ?? ''
    if (text && text !== last) void window.keepNotice(text)
    if (toast && text !== last && isBehind(toast)) void window.keepFault(`A popup covers the toast ${text}`)
    last = text
    if (leadsToCheckout()) void window.keepFault('The way back from a payment leads to its checkout')
  }).observe(document, { subtree: true, childList: true, characterData: true })
}

/** Runs in the browser. Finds the pictures that haven't loaded, or were replaced by the default one. */
function findMissing(pictures: HTMLImageElement[]) {
  // Those far from the view would only load when the user comes near.
  for (const picture of pictures) picture.loading = 'eager'
  const isThere = (picture: HTMLImageElement) =>
    picture.complete && picture.naturalWidth && !picture.matches('.shop-picture--default')
  return pictures.filter((picture) => !isThere(picture)).map(({ outerHTML }) => outerHTML)
}

const hour = 3_600_000

/** Days, sales and their slots begin and end on the hour. If that is about to happen, a journey waits for it. */
async function letHourEnd() {
  const left = hour - (Date.now() % hour)
  if (left < 40_000) await pause(left)
}

/** Of several logins in a tab, the last one applies. Like a login in the app, it removes what is stored for the former user. */
function beginLogin({ place, token }: { place: number; token: string }) {
  const last = Number(sessionStorage.getItem('journeyLogin'))
  if (place < last) return
  if (last && place > last) {
    localStorage.removeItem('userInfo')
    localStorage.setItem('loginChangedAt', String(Date.now()))
  }
  sessionStorage.setItem('journeyLogin', String(place))
  localStorage.setItem('token', token)
}

/** As in 2024-03-05 09:07:02. */
export const timeText = (seconds = 0) => new Date(seconds * 1000).toLocaleString('sv')

/** A moment in Shanghai, in seconds. */
export const shanghaiTime = (time: string) => Date.parse(`${time}+08:00`) / 1000

/** What the user reads there, on one line. */
export const read = async (part: Locator) => (await part.innerText()).replace(/\s+/g, ' ')

/** A fresh phone and shop for each test, and steps that many journeys share. */
export function useApp() {
  const journey = {} as Journey
  let browser: Awaited<ReturnType<typeof chromium.launch>>
  let stop: () => void
  /** The toasts since the last look, including those that are already gone. */
  let notices: string[] = []
  /** What no screen may do, whatever the journey is about. */
  const faults = new Set<string>()

  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findChromium() })
  })
  afterAll(() => browser.close())

  beforeEach(async () => {
    await letHourEnd()
    const app = await startApp()
    stop = app.stop
    app.shop.state.layouts.set('DIYVIEW_INDEX', quietHome)
    const context = await browser.newContext({ ...phone, baseURL: app.url })
    // Shorter than the test's own timeout, so that a failure names the step.
    context.setDefaultTimeout(15_000)
    await context.addInitScript({ path: 'shop/payment/paymentSheet.js' })
    notices = []
    await context.exposeFunction('keepNotice', (text: string) => notices.push(text))
    faults.clear()
    await context.exposeFunction('keepFault', (fault: string) => void faults.add(fault))
    // Vue reports what fails in a component, and the rest of the screen stays.
    context.on('console', (message) => {
      const [text = ''] = message.text().split('\n')
      if (message.type() === 'error' && /^\w*Error\b/.test(text)) faults.add(text)
    })
    await context.addInitScript(reportNotices)
    // In Chromium 147 the page can hang after its last route was used up, so one always stays.
    await context.route('**/never', (route) => route.fallback())
    Object.assign(journey, { ...app, context, page: await context.newPage() })
  })
  afterEach(async () => {
    // What is still under way would fail with the closing page.
    const { context } = journey
    await Promise.all(
      [context, ...context.pages()].map((each) => each.unrouteAll({ behavior: 'ignoreErrors' })),
    )
    await context.close()
    stop()
    expect([...faults]).toEqual([])
  })

  const button = (name: string) => journey.page.getByRole('button', { name, exact: true })
  const field = (name: string) => journey.page.getByLabel(name, { exact: true })

  function memberOf(username: string) {
    const member = journey.shop.state.members.find((other) => other.username === username)
    if (!member) throw new Error(`no member ${username}`)
    return member
  }

  /** Waits for the captcha and for its field to be reset, then solves it. */
  async function typeCaptcha(name = '验证码') {
    await journey.page.getByAltText('验证码图片').waitFor()
    await expect.poll(() => field(name).inputValue()).toBe('')
    await field(name).fill([...journey.shop.state.captchas.pending.values()].at(-1)?.answer ?? '')
  }

  /** Moves a finger over the screen. */
  async function drag(from: Point, to: Point) {
    const finger = await journey.context.newCDPSession(journey.page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints })
    await touch('touchStart', from)
    for (let step = 1; step <= 15; step++) {
      const between = (start: number, end: number) => start + ((end - start) * step) / 15
      await touch('touchMove', { x: between(from.x, to.x), y: between(from.y, to.y) })
    }
    await touch('touchEnd')
  }

  let logins = 0

  return Object.assign(journey, {
    button,
    field,
    memberOf,
    typeCaptcha,
    /** Waits for a toast. A text that shows twice in a row is only reported once, but is found as long as it is visible. */
    async told(text: string) {
      const isShown = async () => {
        // Asked first, so that the toast's report has come and is removed below. Otherwise it would be found again later.
        const stands = await journey.page.getByRole('status').filter({ hasText: text }).first().isVisible()
        const place = notices.findIndex((notice) => notice.includes(text))
        notices.splice(0, place + 1)
        return place >= 0 || stands
      }
      await expect.poll(isShown, { message: `Told: ${text}`, timeout: 15_000 }).toBe(true)
    },
    /** Waits until the screen, or a part of it, says this. */
    reads: (text: string | RegExp, part: Locator = journey.page.locator('body')) =>
      expect.poll(() => read(part)).toMatch(text),
    /** Waits until the shop's pictures on the screen, or in a part of it, have all loaded. None may be the default one. */
    async seesPictures(part: Locator = journey.page.locator('body')) {
      const pictures = part.locator('.shop-picture')
      await pictures.first().waitFor({ state: 'attached' })
      await expect.poll(() => pictures.evaluateAll(findMissing)).toEqual([])
    },
    /** The fields of each request that the app sends to this path from now on. */
    sentTo(path: string) {
      const sent: Record<string, string>[] = []
      journey.page.on('request', (request) => {
        if (!new URL(request.url()).pathname.endsWith(path)) return
        sent.push(Object.fromEntries(new URLSearchParams(request.postData() ?? '')))
      })
      return sent
    },
    /** The addresses that the app moves to from now on without opening a screen, such as "tel:4000000000". */
    async left() {
      const browser = await journey.context.newCDPSession(journey.page)
      await browser.send('Page.enable')
      const addresses: string[] = []
      browser.on('Page.frameRequestedNavigation', ({ url }) => addresses.push(url))
      return addresses
    },
    /** The shop carries out the next request at this path, but its answer gets lost. */
    loseAnswer: (path: string) =>
      journey.page.route(
        `**${path}`,
        async (route) => {
          await route.fetch()
          await route.abort()
        },
        { times: 1 },
      ),
    /** Changes each answer at this path from now on. Refusals have no data, and stay as they are. */
    changeAnswer: (path: string, change: (answer: Answer) => unknown) =>
      journey.page.route(`**${path}`, async (route) => {
        const response = await route.fetch()
        const json: Answer = await response.json()
        if (json.data) await change(json)
        await route.fulfill({ response, json })
      }),
    /** The next answer at this path waits until the test releases it, or lets it get lost. */
    async holdAnswer(path: string) {
      let end = (_isLost: boolean) => {}
      let reach = () => {}
      const ended = new Promise<boolean>((resolve) => (end = resolve))
      const asked = new Promise<void>((resolve) => (reach = resolve))
      await journey.page.route(
        `**${path}`,
        async (route) => {
          reach()
          const response = await route.fetch()
          await ((await ended) ? route.abort() : route.fulfill({ response }))
        },
        { times: 1 },
      )
      return { asked, release: () => end(false), lose: () => end(true) }
    },
    drag,
    /** Pulls the screen down, which loads it again. */
    async pullDown() {
      // A screen that has just opened takes no touch yet.
      await journey.page.locator('.app__guard').waitFor({ state: 'detached' })
      await drag({ x: 180, y: 200 }, { x: 180, y: 500 })
    },
    /** The phone ends the browser, and opens it again: the tab has only its history left. */
    async endBrowser() {
      await journey.page.evaluate(() => sessionStorage.clear())
      await journey.page.reload()
    },
    /** Opens a screen with a login. */
    async openAs(username: string, address: string) {
      const token = JSON.stringify(journey.shop.state.logIn(memberOf(username)))
      await journey.page.addInitScript(beginLogin, { place: (logins += 1), token })
      await journey.page.goto(address)
    },
    /** Logs in on the login screen. */
    async logIn(username: string, password = 'mall2026') {
      await button('使用账号登录').tap()
      await journey.page.getByLabel('我已阅读并接受').check()
      await field('账号').fill(username)
      await field('密码').fill(password)
      await typeCaptcha()
      await field('密码').press('Enter')
    },
  })
}
