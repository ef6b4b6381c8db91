/*
 * Checks the screen that shows either a live stream, found by its `course_id`, or an outside page,
 * given as `link`. A stream is loaded once and stays when the user comes back, since loading it
 * again would interrupt it, and a failed one can be tried again. A link works whether its address
 * was encoded once or twice.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { noticePage } from '@/features/articles/contract'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { openScreen } from '@tests/openScreen'
import WebView from './webview.vue'

/** Loads again whenever the screen shows. */
const Other = {
  // Serves as a clock for the test below: its second request shows that the return has been dealt
  // with, which the absence of a request couldn't show.
  setup() {
    useLoad(() => request(noticePage, { page: 1, page_size: 1 }))
    return () => ''
  },
}

test('a live stream goes on when the user comes back from another app', async () => {
  const { page, sentTo, comeBack } = openScreen(
    () => [h(WebView), h(Other)],
    '/otherpages/webview/webview?course_id=3',
    { courseAccess: { liveUrl: 'https://live.example.com/3' }, 'notice/page': { list: [] } },
  )
  await expect.poll(() => page.querySelector('iframe')?.title).toBe('live.example.com')
  comeBack()
  // By now, the stream would also have loaded again.
  await expect.poll(() => sentTo('notice/page').length).toBe(2)
  // A single entry proves that the stream was asked for only once, although the screen has shown
  // twice.
  expect(sentTo('courseAccess')).toMatchObject([{ course_id: '3' }])
})

test.each([
  ['once', 'https://example.com/a?b=1'],
  ['twice', encodeURIComponent('https://example.com/a?b=1')],
])('a link whose address was encoded %s opens its page', async (_, link) => {
  // The address is encoded here for both cases, so the second row, which is encoded already,
  // arrives encoded twice.
  const { page } = openScreen(WebView, `/otherpages/webview/webview?link=${encodeURIComponent(link)}`, {})
  await expect.poll(() => page.querySelector('a')?.getAttribute('href')).toBe('https://example.com/a?b=1')
})

test('a customer reads that a live stream is out of order, and can try again', async () => {
  const answers: Record<string, object> = { courseAccess: { code: -1, message: 'stream 503' } }
  const { page, shows, tap } = openScreen(WebView, '/otherpages/webview/webview?course_id=3', answers)
  // The server's own message, 'stream 503', is not what the customer is expected to read.
  await shows('直播异常')
  answers.courseAccess = { liveUrl: 'https://live.example.com/3' }
  await tap('重试')
  await expect.poll(() => page.querySelector('iframe')?.title).toBe('live.example.com')
})
