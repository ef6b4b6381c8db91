/*
 * Tests what the placeholder offers while a screen's code is being fetched, after that has failed,
 * and when the user moves on early. Each test sets up the routes with `startScreens`, opens an
 * address with `relaunch` and hands `topScreen.value` to the component. The screen state outlives
 * a test, so each one ends by relaunching '/'.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { mount } from '@tests/mount'
import { relaunch, screenKey, startScreens, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { cart } from '@/services/cart'
import { noLink } from '@/services/link'
import { routes } from '@/services/routeTable'
import ScreenPlaceholder from './ScreenPlaceholder.vue'
import { loadView } from './views'

test.each([
  ['a tab', '/pages/goods/cart/cart', '首页 购物车'],
  ['the home screen, whose layout may have no navigation', '/pages/index/index/index', ''],
  ['a screen that is no tab', '/otherpages/notice/list/list', ''],
  ['an unknown address', '/pages/none', '返回'],
])('while %s loads, the user can go on by: %s', async (_, path, ways) => {
  const before = appState.tabbarList
  const link = (text: string, wap_url: string) => ({
    text,
    iconPath: '',
    selectedIconPath: '',
    link: { ...noLink, wap_url },
  })
  appState.tabbarList = {
    ...before,
    list: [link('首页', '/pages/index/index/index'), link('购物车', '/pages/goods/cart/cart')],
  }
  cart.cartNumber = 0
  startScreens(routes)
  relaunch({ path, query: {} })
  const screen = topScreen.value
  const page = document.createElement('div')
  const app = createApp(ScreenPlaceholder, { screen })
  app.provide(screenKey, screen)
  app.mount(page)
  // Runs after a failed expectation too, so the replaced tab list can't reach the next row.
  onTestFinished(() => {
    app.unmount()
    appState.tabbarList = before
    relaunch({ path: '/', query: {} })
  })
  // The texts are joined in page order, so '首页 购物车' also fixes the order of the tabs, and '' means
  // that no button with a text is there.
  const texts = [...page.querySelectorAll('button')].map(({ textContent }) => textContent.trim())
  expect(texts.join(' ')).toBe(ways)
  // Vitest can't end while code is still loading.
  await loadView(screen)
})

test('a screen whose file got lost meanwhile says so, and can be tried again', async () => {
  startScreens(routes)
  relaunch({ path: '/pages/none', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const screen = topScreen.value
  const page = mount(ScreenPlaceholder, { screen })
  await loadView(screen)
  const texts = async () => {
    await nextTick()
    return [...page.querySelectorAll('p, button')].map(({ textContent }) => textContent.trim())
  }
  expect(await texts()).toEqual(['找不到该页面', '返回'])
  // Puts the screen by hand into the state of a failed fetch. 重试 then comes before 返回, so the
  // first button found below is the retry.
  screen.isLost = true
  expect(await texts()).toEqual(['页面加载失败，请检查网络后重试', '重试', '返回'])
  page.querySelector('button')?.click()
  expect(await texts()).toEqual(['找不到该页面', '返回'])
  await loadView(screen)
})

test('a user who goes on before a screen has loaded gets the next one', async () => {
  startScreens(routes)
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const open = (path: string) => {
    relaunch({ path, query: {} })
    return topScreen.value
  }
  const screen = shallowRef(open('/pages/none'))
  mount({ render: () => h(ScreenPlaceholder, { screen: screen.value }) })
  await nextTick()
  screen.value = open('/otherpages/notice/list/list')
  // The test doesn't call `loadView` itself here. The mounted placeholder gets the new screen as a
  // changed prop, and real screen code is imported, hence the long timeout.
  await expect.poll(() => screen.value.view, { timeout: 30_000 }).toBeDefined()
})
