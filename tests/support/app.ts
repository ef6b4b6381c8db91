import { chromium, type BrowserContext, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest'
import { findChromium } from '../../scripts/findChromium.ts'
import { homeLayout } from '../../shop/seed/layouts/home.ts'
import type { Shop } from '../../shop/shop.ts'
import { phone, startApp } from './server.ts'

/** What a journey works with: a phone that has never seen the app, and the shop behind it. */
export interface Journey {
  page: Page
  context: BrowserContext
  shop: Shop
  url: string
}

/** The home screen without its popup advert, which would come up over what a journey wants to tap. */
const quietHome = { ...homeLayout, global: { ...homeLayout.global, popWindow: undefined } }

/** Gives each test of a file a fresh phone and a fresh shop. */
export function useApp(): Journey {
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
  return journey
}
