import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { findUnclear } from './support/clear.ts'
import { detailsFor } from './support/details.ts'
import { findHidden } from './support/findHidden.ts'
import { orderSeeds } from './support/orderSeeds.ts'

const app = useApp()

/** This screen is opened last, because it logs out members whom the shop doesn't know. */
const memberCentre = '/pages/member/index/index'
const files = import.meta.glob(['../src/screens/**/*.vue', '!../src/screens/**/parts/**'])
const screens = Object.keys(files)
  .map((file) => file.replace(/^.*\/screens|\.vue$/g, ''))
  // The first of these two shows a page of the shop's own in a frame.
  .filter((path) => path !== '/subcontractingPages/echarts/echarts' && path !== memberCentre)

/** Gives every second field a different type; the other half stays, so that the screens still show what they can. */
function spoil(body: unknown, half: number): unknown {
  let count = half
  const change = (value: unknown): unknown => {
    if (Array.isArray(value)) return [null, ...value.map(change)]
    if (typeof value === 'object' && value) {
      return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, change(field)]))
    }
    if (typeof value === 'number') return String(value)
    if (typeof value !== 'string') return value
    if (/^[[{]/.test(value)) return JSON.stringify(change(JSON.parse(value)))
    return count++ % 2 ? value : { odd: [] }
  }
  return change(body)
}

/**
 * Opens a screen without starting the app again, as the forward key does behind a popup. Without the popup, a screen that
 * handles the back key would take this for the back key, and stay.
 */
function openScreen(address: string) {
  const screen = { id: '', address }
  const popup = { id: 'guard', address }
  history.pushState({ screens: [screen] }, '', address)
  history.pushState({ screens: [screen, popup] }, '', address)
  dispatchEvent(new PopStateEvent('popstate'))
}

/** Runs in the browser. Says what an iPhone, which has no back key, can't leave, and which pictures are missing. */
function findLacks() {
  const bars = document.querySelectorAll('.title-bar')
  const wayOut = document.querySelector(
    '.title-bar :is([aria-label=返回], [aria-label=关闭]), [aria-label=底部导航]',
  )
  const broken = [...document.images].filter(
    ({ src, complete, naturalWidth }) => src && complete && !naturalWidth,
  )
  // The coupons and red packets that are exchanged for points share a picture.
  const missing = document.querySelectorAll('.shop-picture--default:not([src*="/point/"])')
  return [
    ...(bars.length === 1 ? [] : [`has ${bars.length} title bars`]),
    ...(wayOut ? [] : ['can’t be left']),
    ...broken.map(({ src }) => `has the broken picture ${src}`),
    ...(missing.length ? [`lacks ${missing.length} pictures`] : []),
  ]
}

test('what opens above a screen is readable, too', async () => {
  const { page, shop, openAs, memberOf } = app
  const [goods = '', ...details] = detailsFor(shop.state, memberOf('kangning'))
  const order = details.find((address) => address.startsWith('/copyPage/order/detail/')) ?? ''
  await openAs('kangning', '/')
  const faults: string[] = []
  for (const [address, name] of [
    [goods, '加入购物车'],
    ['/pages/goods/list/list', '筛选'],
    [order, '支付'],
    ['/otherpages/member/invite_friends/invite_friends', '立即邀请'],
  ] as const) {
    await page.goto(address)
    await page.getByRole('button', { name, exact: true }).first().tap()
    await page.locator('.van-popup [tabindex]').first().waitFor()
    await page.locator('.app__guard').waitFor({ state: 'detached' })
    const hidden = await page.evaluate(findHidden, '.van-popup')
    for (const part of hidden) faults.push(`${name} hides ${part}`)
  }
  expect(faults).toEqual([])
})

const unchanged = (body: object) => body

test.each([
  ['half of the fields malformed', 'kangning', (body: object) => spoil(body, 0)],
  ['the other half malformed', 'kangning', (body: object) => spoil(body, 1)],
  ['half of a salesman’s fields malformed', 'linxiao', (body: object) => spoil(body, 0)],
  ['only what the real shop is sure to send', 'kangning', unchanged],
  ['only what the real shop is sure to send salesmen', 'linxiao', unchanged],
  ['no data', 'kangning', () => ({ code: 0, data: null })],
  ['an error page', 'kangning', () => '<h1>502 Bad Gateway</h1>'],
])(
  'every screen stays readable with %s',
  async (_, username, answer) => {
    const { shop, context } = app
    const { fetch } = shop
    shop.state.isOnlySure = answer === unchanged
    shop.fetch = async (request) => {
      const reply = await fetch(request)
      if (!reply.headers.get('content-type')?.includes('json')) return reply
      const body = answer((await reply.clone().json()) as object)
      // Until the shop's settings are there, screens of add-ons only wait.
      if (typeof body === 'string' && request.url.includes('/api/config/init')) return reply
      return new Response(typeof body === 'string' ? body : JSON.stringify(body))
    }
    const member = app.memberOf(username)
    const stored = { token: shop.state.logIn(member), ...orderSeeds(shop.state, member) }
    await context.addInitScript((values) => {
      for (const [name, value] of Object.entries(values)) localStorage.setItem(name, JSON.stringify(value))
    }, stored)

    const faults: string[] = []
    /** The other cases show less of the same screens. */
    const hasContent = answer === unchanged || username === 'linxiao'
    const findFaults = async (page: Page) => [
      ...(hasContent ? await page.evaluate(findHidden, '.app__screen') : []).map((part) => `hides ${part}`),
      ...(hasContent ? await page.evaluate(findUnclear, '.app__screen') : []),
      ...(answer === unchanged ? await page.evaluate(findLacks) : []),
    ]
    const waiting = [...screens, ...detailsFor(shop.state, member), memberCentre]
    const visitScreens = async () => {
      const page = await context.newPage()
      // On a small phone, parts are the first to be cut off or covered.
      await page.setViewportSize({ width: 320, height: 568 })
      let path = waiting.shift()
      let underWay = 0
      page.on('request', () => underWay++)
      page.on('requestfinished', () => underWay--)
      page.on('requestfailed', () => underWay--)
      page.on('pageerror', (error) => faults.push(`${path}: ${error}`))
      page.on('console', (message) => {
        const [text = ''] = message.text().split('\n')
        if (message.type() === 'error' && !text.startsWith('Failed to load')) faults.push(`${path}: ${text}`)
      })
      /** Waits until nothing has been loading for a moment. */
      const settled = async () => {
        const end = Date.now() + 20_000
        for (let quiet = 0; quiet < 3 && Date.now() < end; quiet++) {
          await page.waitForTimeout(20)
          if (underWay || (await page.locator('[aria-busy=true]').count())) quiet = -1
        }
      }
      await page.goto('/customComponents/index/index')
      for (; path; path = waiting.shift()) {
        await settled()
        await page.evaluate(openScreen, path)
        await settled()
        const text = await page.locator('.app').innerText()
        const oddities = /undefined|null|NaN|\[object|[{[]\s*["\]}]/.exec(text)
        if (oddities) faults.push(`${path} shows ${oddities[0]}`)
        if (!text.trim()) faults.push(`${path} is blank`)
        let unclear = await findFaults(page)
        // Something may still have been moving or loading.
        for (let look = 1; unclear.length && look < 5; look++) {
          await page.waitForTimeout(500)
          unclear = await findFaults(page)
        }
        for (const fault of unclear) faults.push(`${path} ${fault}`)
      }
    }
    await Promise.all(Array.from({ length: 6 }, visitScreens))
    expect(faults).toEqual([])
  },
  600_000,
)
