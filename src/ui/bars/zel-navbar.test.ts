/*
 * Mounts the navigation bar on the current top screen and drives it through that screen's own
 * record: its scroll handlers, its `navigateBack` and its `share`. The first test covers slots and
 * the raised look, the second the back and share buttons. The stack outlives a test, so each one
 * relaunches the root at its end.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { supply } from '@tests/supply'
import { mount } from '@tests/mount'
import { relaunch, topScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import ZelNavbar from './zel-navbar.vue'

test('a bar over a picture has its own parts, and a ground only while the page is scrolled', async () => {
  redirectTo('/subcontractingPages/business/business')
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const slots = {
    default: () => '拼单详情',
    left: () => h('a', '首页'),
    center: () => h('a', '规则'),
  }
  const page = mount({ render: () => h(ZelNavbar, {}, slots) })
  expect([...page.querySelectorAll('h1, a')].map(({ textContent }) => textContent)).toEqual([
    '首页',
    '拼单详情',
    '规则',
  ])
  const isRaised = []
  for (const scrollTop of [0, 40, 0]) {
    // Calls the screen's scroll handlers directly, so the page needn't be tall enough to scroll.
    // The bar is raised at 40 and flat again at 0.
    for (const handler of topScreen.value.events.pageScroll) handler(scrollTop)
    await nextTick()
    isRaised.push(page.querySelector('.zel-navbar--raised') !== null)
  }
  expect(isRaised).toEqual([false, true, false])
})

test('a screen with its own way back uses it, and shares what it shows now', async () => {
  relaunch({ path: '/a', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const copied = vi.fn(() => Promise.resolve())
  supply(navigator, { clipboard: { writeText: copied } })
  const screen = topScreen.value
  const goBack = vi.fn()
  let sku_id = 1
  const page = mount(ZelNavbar)
  expect(page.querySelector('[aria-label=分享]')).toBeNull()
  screen.navigateBack = goBack
  screen.share = () => ({ title: '感冒灵颗粒', path: `/pages/goods/detail/detail?sku_id=${sku_id}` })
  // The share button is missing until the screen has a `share` function; the bar needs a tick to
  // show it.
  await nextTick()
  page.querySelector<HTMLElement>('[aria-label=返回]')?.click()
  expect(goBack).toHaveBeenCalledOnce()
  // Changed after the bar was drawn: the copied address ends in 2 only if `share` is called at the
  // tap.
  sku_id = 2
  page.querySelector<HTMLElement>('[aria-label=分享]')?.click()
  await expect
    .poll(() => copied.mock.calls)
    .toEqual([[`${location.origin}/pages/goods/detail/detail?sku_id=2`]])
})
