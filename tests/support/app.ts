import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { serve } from '@hono/node-server'
import { chromium, type BrowserContext, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, beforeEach } from 'vitest'
import { findChromium } from '../../scripts/findChromium.ts'
import { createShop, isShopPath, type Shop } from '../../shop/shop.ts'

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
}

/** A file of the built app; every address without one belongs to the app's own screens. */
async function builtFile(path: string) {
  const file = join(process.env.DIST ?? 'dist', extname(path) ? path : 'index.html')
  try {
    return new Response(await readFile(file), { headers: { 'content-type': types[extname(file)] ?? '' } })
  } catch {
    return new Response('', { status: 404 })
  }
}

/** The built app and a shop of its own, under one address. */
export async function startApp() {
  const shop = createShop()
  const answer = (request: Request) => {
    const { pathname } = new URL(request.url)
    return isShopPath(pathname) ? shop.fetch(request) : builtFile(pathname)
  }
  return new Promise<{ url: string; shop: Shop; stop: () => void }>((resolve) => {
    const server = serve({ fetch: answer, port: 0, hostname: '127.0.0.1' }, ({ port }) =>
      resolve({ url: `http://127.0.0.1:${port}`, shop, stop: () => server.close() }),
    )
  })
}

export const phone = {
  viewport: { width: 375, height: 740 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
}

/** What a journey works with: a phone that has never seen the app, and the shop behind it. */
export interface Journey {
  page: Page
  context: BrowserContext
  shop: Shop
  url: string
}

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
    const context = await browser.newContext({ ...phone, baseURL: app.url })
    Object.assign(journey, { ...app, context, page: await context.newPage() })
  })
  afterEach(async () => {
    await journey.context.close()
    stop()
  })
  return journey
}
