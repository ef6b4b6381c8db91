import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { pintuanGroups } from '../pintuan/contract'
import { pintuanMode } from '../pintuan/goodsScreen'
import RunningGroups from './running-groups.vue'

test('goods show the groups that still take members, and nobody joins a group twice', async () => {
  const group = { group_id: 1, pintuan_num: 5, pintuan_count: 2, head_id: 7 }
  const data = [
    { ...group, nickname: '惠民诊所', end_time: 1001 },
    { ...group, nickname: '和安堂', end_time: 1000 },
  ]
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, timestamp: 1000, data })))
  const page = document.createElement('div')
  const app = createApp(RunningGroups, {
    groups: pintuanGroups,
    mode: pintuanMode,
    goodsId: 3,
    memberId: 7,
  })
  app.mount(page)
  onTestFinished(() => app.unmount())
  await vi.waitUntil(() => page.textContent.includes('惠民诊所'))
  expect(page.textContent).toContain('还差3人拼成')
  expect(page.textContent).not.toContain('和安堂')
  const buttons = [...page.querySelectorAll('button')]
  buttons.find(({ textContent }) => textContent.includes('去拼单'))?.click()
  expect(notice.title).toBe('您不能参与自己的团')
})
