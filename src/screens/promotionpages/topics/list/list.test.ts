/*
 * Lists one running and one ended campaign, compares their labels and style, and opens the ended
 * one by a tap.
 */
import { expect, test, vi } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Topics from './list.vue'

test('campaigns that run stand out from those that have ended, and each opens by itself', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // Campaign times are in seconds. Both began 9000 seconds ago; the first has as long to go, while
  // the second ended 10 seconds ago, so the end alone decides the state.
  const now = Date.now() / 1000
  const list = [
    { topic_id: 3, topic_name: '道地药材节', start_time: now - 9000, end_time: now + 9000 },
    { topic_id: 4, topic_name: '秋冬呼吸健康', start_time: now - 9000, end_time: now - 10 },
  ]
  const { page, shows, tap } = openScreen(Topics, '/promotionpages/topics/list/list', {
    'topic/page': { count: 2, page_count: 1, list },
  })
  await shows('秋冬呼吸健康')
  const states = [...page.querySelectorAll('.topics__state')]
  expect(states.map(({ textContent }) => textContent.trim())).toEqual(['进行中', '已结束'])
  expect(states.map(({ className }) => className.includes('runs'))).toEqual([true, false])
  await tap('秋冬呼吸健康')
  // The id must be that of the tapped row, and an ended campaign still opens.
  await expect.poll(() => formatAddress(topScreen.value)).toContain('/topics/detail/detail?topic_id=4')
})
