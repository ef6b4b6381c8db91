/*
 * Opens an article and checks which screen is on top afterwards. A lost connection keeps the
 * article's screen, while a refusal by the shop or a link without an id leads to the list.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h } from 'vue'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import ArticlePage from './article-page.vue'
import { helpInfo } from './contract'

const [list, address] = ['/otherpages/help/list/list', '/otherpages/help/detail/detail']
const Article = () => h(ArticlePage, { endpoint: helpInfo, idName: 'id', list })

test.each([
  ['got lost on the way keeps its screen', () => Promise.reject(new TypeError('lost')), address],
  ['is gone leads to the list', { code: -1, message: '该帮助已下架' }, list],
])('an article that %s', async (_, answer, place) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const answers: Record<string, object> = { 'help/info': answer }
  const { sentTo } = openScreen(Article, `${address}?id=3`, answers)
  // Runs three seconds of timers at once. A delayed move to the list has then happened, and an
  // article that got lost must still be on its screen.
  await vi.advanceTimersByTimeAsync(3000)
  expect(sentTo('help/info')[0]).toMatchObject({ id: '3' })
  expect(topScreen.value.path).toBe(place)
})

test('a link without an article leads to the list', async () => {
  openScreen(Article, address, {})
  await expect.poll(() => topScreen.value.path).toBe(list)
})
