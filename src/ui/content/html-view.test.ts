import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import { formatAddress, relaunch, topScreen } from '@/platform/screens'
import HtmlView from './html-view.vue'

const html =
  '<p>说明</p><img src="https://a.cn/1.png"><img src="https://a.cn/2.png">' +
  '<a href="/pages/goods/list/list?keyword=D3"><img src="https://a.cn/3.png"></a><a href="https://b.cn/x">官网</a>'

test.each([
  ['p', '/', undefined],
  ['img', '/', 1],
  ['img ~ img', '/', 2],
  ['a img', '/pages/goods/list/list?keyword=D3', undefined],
  ['a:last-of-type', `/otherpages/web/web?src=${encodeURIComponent('https://b.cn/x')}`, undefined],
])('in the shop’s text, a tap on “%s” leads to %s, or enlarges the picture %s', (part, address, place) => {
  relaunch({ path: '/', query: {} })
  const enlarged = vi.fn()
  const page = document.createElement('div')
  const app = createApp(HtmlView, { html, onTapImage: enlarged })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    relaunch({ path: '/', query: {} })
  })
  page.querySelector<HTMLElement>(part)?.click()
  expect(formatAddress(topScreen.value)).toBe(address)
  const all = [1, 2, 3].map((number) => `https://a.cn/${number}.png`)
  expect(enlarged.mock.calls).toEqual(place ? [[`https://a.cn/${place}.png`, all]] : [])
})
