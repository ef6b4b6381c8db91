import { chromium, type BrowserContext, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach, expect } from 'vitest'
import { findChromium } from '../../scripts/findChromium.ts'
import { homeLayout } from '../../shop/layouts/home.ts'
import type { Shop } from '../../shop/shop.ts'
import { phone, startApp } from './server.ts'

/** A fresh phone and the shop behind the app. */
interface Journey {
  page: Page
  context: BrowserContext
  shop: Shop
}

/** Without the popup advert, which would cover what a journey wants to tap. */
const quietHome = { ...homeLayout, global: { ...homeLayout.global, popWindow: undefined } }

/** A fresh phone and shop for each test, and steps that many journeys share. */
export function useApp() {
  const journey = {} as Journey
  let browser: Awaited<ReturnType<typeof chromium.launch>>
  let stop: () => void

  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findChromium() })
  })
  afterAll(() => browser.close())

  beforeEach(async () => {
    const app = await startApp()
    stop = app.stop
    app.shop.state.layouts.set('DIYVIEW_INDEX', quietHome)
    const context = await browser.newContext({ ...phone, baseURL: app.url })
    // Shorter than the test's own timeout, so that a failure names the step.
    context.setDefaultTimeout(15_000)
    await context.addInitScript({ path: 'shop/payment/paymentSheet.js' })
    Object.assign(journey, { ...app, context, page: await context.newPage() })
  })
  afterEach(async () => {
    await journey.context.close()
    stop()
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

  return Object.assign(journey, {
    button,
    field,
    memberOf,
    typeCaptcha,
    /** Waits for a toast. */
    told: (text: string) => journey.page.getByRole('status').filter({ hasText: text }).waitFor(),
    /** The shop does what it is asked next at this path, but its answer gets lost. */
    loseAnswer: (path: string) =>
      journey.page.route(
        `**${path}`,
        async (route) => {
          await route.fetch()
          await route.abort()
        },
        { times: 1 },
      ),
    /** Opens a screen with a login. */
    async openAs(username: string, address: string) {
      const token = JSON.stringify(journey.shop.state.logIn(memberOf(username)))
      await journey.page.addInitScript((text) => localStorage.setItem('token', text), token)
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
