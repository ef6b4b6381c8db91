/*
 * Checks how stored settings and the shop's answers combine in `appState`. Each test replaces
 * `fetch`, loads settings and compares what the app then holds; a rejected `fetch` makes a start
 * at which only the stored values are left. State, cart and storage are shared by all tests here,
 * so each test has to leave them as it found them.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appState, storedCopyright } from './appState'
import { cart } from './cart'
import { beginLogin, endLogin, syncWithOtherTabs } from './session'
import { noBottomNav, noImages } from './siteConfig'

/**
 * Some values come as text, so the tests also cover their conversion: '3' becomes the number 3,
 * and '0' leaves the coupons off.
 */
const settings = {
  cart_count: '3',
  style_theme: 'theme-green',
  addon_is_exit: { seckill: 1, coupon: '0' },
  diy_bottom_nav: { type: 3, list: [{ text: '首页', link: { wap_url: '/pages/index/index/index' } }] },
  default_img: { default_headimg: 'upload/nobody.png' },
  copyright: { company_name: 'Velmaro' },
}

beforeEach(() => {
  // A shallow copy is enough, because settings are replaced as whole objects and not changed in
  // place.
  const before = { ...appState }
  return () => {
    Object.assign(appState, before)
    cart.cartNumber = 0
    localStorage.clear()
    // Otherwise the next request would take this for a change of the login in a different tab.
    syncWithOtherTabs()
  }
})

test('the shop’s settings apply as soon as they come, and at the next start even before that', async () => {
  const fetch = vi.fn(async () => Response.json({ code: 0, data: settings }))
  vi.stubGlobal('fetch', fetch)
  const look = () => [
    appState.themeStyle,
    [appState.isOn('seckill'), appState.isOn('coupon'), appState.isOn('unknown')],
    [appState.tabbarList.type, appState.tabbarList.list[0]?.text],
    appState.defaultImages.default_headimg,
    storedCopyright.get()?.company_name,
  ]
  const expected = [
    'theme-green',
    [true, false, false],
    [3, '首页'],
    `${location.origin}/upload/nobody.png`,
    'Velmaro',
  ]
  // `init` can only turn this on, so it has to be off beforehand for the check to prove anything.
  appState.configured = false
  await appState.init()
  expect(look()).toEqual(expected)
  expect([appState.configured, cart.cartNumber]).toEqual([true, 3])

  const fresh = { themeStyle: '', addonIsExit: {}, tabbarList: noBottomNav, defaultImages: noImages }
  // Empties the memory but not the storage, as a restart does.
  Object.assign(appState, fresh, { configured: false })
  fetch.mockRejectedValue(new TypeError('Failed to fetch'))
  const started = appState.init()
  // Runs before the request has failed: `init` restores the stored values before it first waits.
  expect(look()).toEqual(expected)
  await started
  expect(appState.configured).toBe(false)
})

test('what the shop switches off again is off, also at the next start', async () => {
  const off = { cart_count: '0', style_theme: '', addon_is_exit: { seckill: 0 } }
  for (const data of [settings, off]) {
    vi.stubGlobal('fetch', async () => Response.json({ code: 0, data }))
    await appState.init()
  }
  const look = () => [appState.themeStyle, appState.isOn('seckill'), cart.cartNumber]
  // An empty theme counts as a setting. If `init` skipped it, “theme-green” would stay in the
  // storage and return at the next start.
  expect(look()).toEqual(['', false, 0])
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  Object.assign(appState, { themeStyle: '', addonIsExit: {} })
  await appState.init()
  expect(look()).toEqual(['', false, 0])
})

test('what is asked for anew replaces what the phone has stored, unless the shop refuses', async () => {
  const nav = (text: string) => ({ value: { type: 1, list: [{ text, link: {} }] } })
  const look = () => [appState.isOn('seckill'), appState.isOn('coupon'), appState.tabbarList.list[0]?.text]
  // Handed out one per request, so their order has to match that of the calls below.
  const answers = [
    { code: 0, data: { seckill: 1, coupon: 1 } },
    { code: 0, data: nav('首页') },
    { code: 0, data: { seckill: 0 } },
    { code: 0, data: nav('商城') },
    { code: -1, message: '系统繁忙' },
  ]
  vi.stubGlobal('fetch', async () => Response.json(answers.shift()))
  expect(await appState.getAddonIsexit()).toEqual({ seckill: 1, coupon: 1 })
  await appState.getTabbarList()
  expect(look()).toEqual([true, true, '首页'])
  await appState.getAddonIsexit()
  await appState.getTabbarList()
  // The second table names only `seckill`. The coupons stay on because new switches are merged
  // into the old ones.
  expect(look()).toEqual([false, true, '商城'])
  expect(await appState.getAddonIsexit()).toBeUndefined()
  expect(look()).toEqual([false, true, '商城'])
})

test('a number of goods in the cart that is older than the present one doesn’t replace it', async () => {
  let answer = (_: Response) => {}
  vi.stubGlobal('fetch', () => new Promise((resolve) => (answer = resolve)))
  const started = appState.init()
  // The next request overwrites `answer`, so the first one's is kept here, to be answered last.
  const answerInit = answer
  beginLogin('a customer')
  onTestFinished(endLogin)
  const counted = cart.getCartNumber()
  answer(Response.json({ code: 0, data: 5 }))
  await counted
  // Brings a count of 3, which is dropped although it arrives last: `init` began its count before
  // `getCartNumber` did.
  answerInit(Response.json({ code: 0, data: settings }))
  await started
  expect(cart.cartNumber).toBe(5)
})
