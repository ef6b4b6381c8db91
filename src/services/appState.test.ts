import { beforeEach, expect, test, vi } from 'vitest'
import { appState, storedCopyright } from './appState'
import { cart } from './cart'
import { noBottomNav, noImages } from './siteConfig'

const settings = {
  cart_count: '3',
  style_theme: 'theme-green',
  addon_is_exit: { seckill: 1, coupon: '0' },
  diy_bottom_nav: { type: 3, list: [{ text: '首页', link: { wap_url: '/pages/index/index/index' } }] },
  default_img: { default_headimg: 'upload/nobody.png' },
  copyright: { company_name: 'Velmaro' },
}

beforeEach(() => {
  const before = { ...appState }
  return () => {
    Object.assign(appState, before)
    cart.cartNumber = 0
    localStorage.clear()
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
  await appState.init()
  expect(look()).toEqual(expected)
  expect([appState.configured, cart.cartNumber]).toEqual([true, 3])

  const fresh = { themeStyle: '', addonIsExit: {}, tabbarList: noBottomNav, defaultImages: noImages }
  Object.assign(appState, fresh, { configured: false })
  fetch.mockRejectedValue(new TypeError('Failed to fetch'))
  const started = appState.init()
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
  expect(look()).toEqual(['', false, 0])
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  Object.assign(appState, { themeStyle: '', addonIsExit: {} })
  await appState.init()
  expect(look()).toEqual(['', false, 0])
})
