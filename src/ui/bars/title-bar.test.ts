/*
 * Builds a stack of screens, mounts the title bar for the top one, taps its back button and checks
 * which screen is on top afterwards. The first test goes through a table of stacks; the second
 * puts a back-key handler in the way. Both change the one screen stack of the app, so each
 * relaunches the root when it finishes.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import { holdBackKey, push, relaunch, startScreens, topScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { routes } from '@/services/routeTable'
import TitleBar from './title-bar.vue'

const home = '/pages/index/index/index'
const cart = '/pages/goods/cart/cart'

test.each([
  ['a screen that a link has opened', ['/pages/order/list/list'], home],
  ['a tab above another screen', [home, '/pages/goods/list/list', cart], '/pages/goods/list/list'],
  ['a tab above a screen that a link has opened', ['/pages/goods/list/list', cart], '/pages/goods/list/list'],
  ['a tab alone', [cart], undefined],
  ['a screen that has to stay', [home, '/otherpages/storeclose/storeclose/storeclose'], undefined],
])('the title bar of %s leads back where there is a way', async (_, [first = '', ...others], below) => {
  startScreens(routes)
  redirectTo(first, {}, 'reLaunch')
  for (const address of others) redirectTo(address)
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  // `topScreen` is read inside the render function, so the bar follows the stack after the tap and
  // the last line can compare its heading with the new screen's title.
  const page = mount({ render: () => h(TitleBar, { screen: topScreen.value }) })
  const back = page.querySelector<HTMLElement>('[aria-label=返回]')
  expect(back !== null).toBe(below !== undefined)
  back?.click()
  await nextTick()
  // Without a way back there is no button, the click is skipped, and only the title is checked.
  if (below) expect(topScreen.value.path).toBe(below)
  expect(page.querySelector('h1')?.textContent).toBe(topScreen.value.title)
})

test('the way back in the title bar asks the same question as the back key', () => {
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  relaunch({ path: '/pages/order/list/list', query: {} })
  push({ path: '/otherpages/order/evaluate/evaluate', query: {} })
  // Answering true holds the screen, which is why the evaluation stays on top.
  const asks = vi.fn(() => true)
  onTestFinished(holdBackKey(asks))
  const page = mount(TitleBar, { screen: topScreen.value })
  page.querySelector<HTMLElement>('[aria-label=返回]')?.click()
  expect(asks).toHaveBeenCalledOnce()
  expect(topScreen.value.path).toBe('/otherpages/order/evaluate/evaluate')
})
