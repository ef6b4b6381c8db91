/*
 * Mounts a piece of the shop's HTML, taps its pictures and links, and checks where each tap leads:
 * to a screen of the app, to the enlarged pictures, to a download or to the phone's dialler.
 * Screens and the notice are shared by the tests, so they are reset around each one that changes
 * them.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { left } from '@tests/left'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import { formatAddress, openScreens, relaunch, topScreen } from '@/platform/screens'
import HtmlView from './html-view.vue'

const html =
  '<p>说明</p><img src="https://a.cn/1.png"><img src="https://a.cn/2.png">' +
  '<a href="/pages/goods/list/list?keyword=D3"><img src="https://a.cn/3.png"></a><a href="https://b.cn/x">官网</a>'

// The last column is the picture's place, counted from 1. The third picture is inside a link, so a
// tap on it follows the link and enlarges nothing.
test.each([
  ['p', '/', undefined],
  ['img', '/', 1],
  ['img ~ img', '/', 2],
  ['a img', '/pages/goods/list/list?keyword=D3', undefined],
  ['a:last-of-type', `/otherpages/web/web?src=${encodeURIComponent('https://b.cn/x')}`, undefined],
])('in the shop’s text, a tap on “%s” leads to %s, or enlarges the picture %s', (part, address, place) => {
  relaunch({ path: '/', query: {} })
  const enlarged = vi.fn()
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const page = mount(HtmlView, { html, onTapImage: enlarged })
  page.querySelector<HTMLElement>(part)?.click()
  expect(formatAddress(topScreen.value)).toBe(address)
  // The back key leads to the text again.
  expect(openScreens.value).toHaveLength(address === '/' ? 1 : 2)
  // The handler gets the tapped address and the whole list, which includes the picture inside the
  // link.
  const all = [1, 2, 3].map((number) => `https://a.cn/${number}.png`)
  expect(enlarged.mock.calls).toEqual(place ? [[`https://a.cn/${place}.png`, all]] : [])
})

test('the browser follows no link in the shop’s text by itself, which would close the app', () => {
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const page = mount(HtmlView, {
    html: html + '<a href="/gone">活动</a><a href="/pages/goods/cart/cart">购物车</a>',
  })
  for (const link of page.querySelectorAll('a')) {
    // `defaultPrevented` can only become true on an event that is cancelable.
    const tap = new MouseEvent('click', { bubbles: true, cancelable: true })
    link.dispatchEvent(tap)
    expect(tap.defaultPrevented, link.href).toBe(true)
  }
})

test('in the shop’s text, a tap on a document loads it from the shop’s files, and one on a phone number dials it', async () => {
  const asked: string[] = []
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      onerror?: () => void
      open = (_: string, address: string) => asked.push(address)
      /**
       * Fails in a microtask, after `send` has returned, as a real request would report it later.
       */
      send = () => queueMicrotask(() => this.onerror?.())
    },
  )
  // An old message would let the poll below pass too early.
  Object.assign(notice, { shown: false, title: '' })
  onTestFinished(() => void (notice.shown = false))
  const page = mount(HtmlView, {
    html: '<a href="upload/a.PDF?v=2">说明书</a><a href="TEL:400-820-1234">客服</a>',
  })
  const [document, phone] = page.querySelectorAll('a')
  document?.click()
  await expect.poll(() => notice.title).toBe('下载失败')
  expect(asked).toEqual([`${location.origin}/upload/a.PDF?v=2`])

  // Has to be in place before the tap, to catch the address that the app leaves for. The number is
  // dialled without its hyphens.
  const dialled = left()
  phone?.click()
  expect(dialled).toEqual(['tel:4008201234'])
})
