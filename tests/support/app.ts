import { chromium, type BrowserContext, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach, expect } from 'vitest'
import { findChromium } from '../../scripts/findChromium.ts'
import { homeLayout } from '../../shop/seed/layouts/home.ts'
import type { Shop } from '../../shop/shop.ts'
import { phone, startApp } from './server.ts'

/** A phone that has never seen the app, and the shop behind it. */
interface Journey {
  page: Page
  context: BrowserContext
  shop: Shop
}

/** The home screen without its popup advert, which would come up over what a journey wants to tap. */
const quietHome = { ...homeLayout, global: { ...homeLayout.global, popWindow: undefined } }

/** Gives each test of a file a fresh phone and a fresh shop, and the steps that many journeys take. */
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
    // Sooner than the test itself gives up, so that the failure names what was waited for.
    context.setDefaultTimeout(15_000)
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

  /** Reads the captcha as a person does: once it is there, and for each try a new one. */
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
    /** A toast has said it. */
    told: (text: string) => journey.page.getByRole('status').filter({ hasText: text }).waitFor(),
    /** Opens a screen as someone who is logged in already. */
    async openAs(username: string, address: string) {
      const token = JSON.stringify(journey.shop.state.logIn(memberOf(username)))
      await journey.page.addInitScript((text) => localStorage.setItem('token', text), token)
      await journey.page.goto(address)
    },
    /** Goes through the login screen. */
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
