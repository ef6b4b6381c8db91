/*
 * Mounts the description under a stubbed `fetch` and checks its tabs, the texts for missing
 * content, and the picture viewer. The goods' own text comes in as a prop, the after-sale text
 * from the shop's answer.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import HtmlView from '@/ui/content/html-view.vue'
import { openPopups } from '@tests/openPopups'
import GoodsDescription from './goods-description.vue'

/**
 * Builds the app by hand because `HtmlView` has to be registered on it before mounting.
 */
function show(content: string) {
  const page = document.createElement('div')
  const app = createApp(GoodsDescription, { content })
  app.component('HtmlView', HtmlView)
  app.mount(page)
  onTestFinished(() => app.unmount())
  return page
}

// A paragraph with nothing but a space counts as no description. An empty after-sale text keeps
// its tab and gets a substitute, but `is_display` 0 removes the tab even if there is content.
test.each([
  ['<p>清肺润燥</p>', { is_display: 1, content: '<p>七天内可退</p>' }, ['清肺润燥', '七天内可退']],
  ['<p> </p>', { is_display: 1, content: '' }, ['该商家暂无上传相关详情哦！', '该商品暂无相关售后哦！']],
  ['<p>清肺润燥</p>', { is_display: 0, content: '<p>七天内可退</p>' }, ['清肺润燥']],
])('below goods with %j and after the sale %j, customers read %j', async (content, data, texts) => {
  const answer = vi.fn(async () => Response.json({ code: 0, data }))
  vi.stubGlobal('fetch', answer)
  const page = show(content)
  const tabs = () => [...page.querySelectorAll<HTMLElement>('header button')]
  // The last row expects a single tab, which might be there before the shop is even asked, so the
  // request has to come first.
  await vi.waitUntil(() => answer.mock.calls.length)
  await expect.poll(() => tabs().length).toBe(texts.length)
  for (const [place, text] of texts.entries()) {
    tabs()[place]?.click()
    await expect.poll(() => page.textContent).toContain(text)
  }
})

test('a tap on a picture of the description opens that one, and the others are beside it', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 0 }))
  const urls = ['a', 'b', 'c'].map((name) => `https://shop.example/${name}.jpg`)
  const page = show(urls.map((url) => `<img src="${url}">`).join(''))
  page.querySelectorAll('img')[1]?.click()
  await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ urls, index: 1 })
  // Popups are listed outside the mounted page; one left open would be found first by the next
  // look at `openPopups()[0]`.
  openPopups()[0]?.close()
})
