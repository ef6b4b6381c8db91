import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { push, topScreen } from '@/platform/screens'
import { useServicer } from './useServicer'

test.each([
  [{ system: 0, open: 1, open_url: 'https://a.example/' }, 'https://a.example/'],
  [{ wechat_url: 'https://b.example/' }, 'https://b.example/'],
  [{}, '请打开客服功能'],
])('a shop with %j answers the service button with %s', async (data, answer) => {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(JSON.stringify({ code: 0, data }))))
  push({ path: '/pages/index/index/index', query: {} })
  localStorage.removeItem('kefuConfig')
  let servicer: ReturnType<typeof useServicer> | undefined
  const app = createApp({
    setup() {
      servicer = useServicer()
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  await vi.waitUntil(() => localStorage.getItem('kefuConfig'))
  notice.title = ''
  servicer?.openServicer({})
  await vi.waitUntil(() => notice.title || topScreen.value.query.link)
  expect(notice.title || decodeURIComponent(topScreen.value.query.link ?? '')).toBe(answer)
})
