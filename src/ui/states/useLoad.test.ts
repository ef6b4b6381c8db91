import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { relaunch } from '@/platform/screens'
import { endpoint } from '@/services/endpoint'
import { request } from '@/services/request'
import { beginLogin, changeCustomer, endLogin } from '@/services/session'
import { useLoad, type Load, type LoadOptions } from './useLoad'

const greeting = endpoint('/api/greeting', { data: '' })
type Options = LoadOptions<string, Record<never, never>>

let answer: { code: number; message?: string; data?: string }
let asked: number
beforeEach(() => {
  asked = 0
  endLogin()
  relaunch({ path: '/', query: {} })
  vi.stubGlobal('fetch', () => {
    asked += 1
    return Promise.resolve({ text: () => Promise.resolve(JSON.stringify(answer)) })
  })
})

const settled = () => new Promise((resolve) => setTimeout(resolve, 5))

/** The app comes back to the foreground. */
async function showAgain() {
  document.dispatchEvent(new Event('visibilitychange'))
  await settled()
}

async function open(options?: Options) {
  let load: Load<string> | undefined
  const app: App = createApp({
    setup() {
      load = useLoad(() => request(greeting), options)
      return () => ''
    },
  })
  onTestFinished(() => app.unmount())
  app.mount(document.createElement('div'))
  await settled()
  if (!load) throw new Error('not set up')
  return load
}

test('a screen that shows again is up to date, and keeps its data when the shop is busy', async () => {
  const refused = vi.fn()
  answer = { code: 0, data: 'a' }
  const load = await open({ refused })
  expect([load.data, asked]).toEqual(['a', 1])

  answer = { code: 0, data: 'b' }
  await showAgain()
  expect(load.data).toBe('b')

  answer = { code: -1, message: '系统繁忙' }
  await showAgain()
  expect([load.data, load.failure, asked]).toEqual(['b', undefined, 3])
  expect(refused).not.toHaveBeenCalled()

  // A load that the user has asked for shows its failure.
  await load.load()
  expect([load.data, load.failure]).toEqual(['b', '系统繁忙'])
  expect(refused).not.toHaveBeenCalled()
  answer = { code: -1, message: '订单超时已关闭' }
  await load.load()
  expect(refused).toHaveBeenCalledOnce()
})

test('a form stays when the customer changes but not for a new login, and a failed one is loaded on the next show', async () => {
  answer = { code: -1, message: '系统繁忙' }
  const load = await open({ form: true })
  answer = { code: 0, data: 'a' }
  await showAgain()
  answer = { code: 0, data: 'b' }
  await showAgain()
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  await settled()
  expect([load.data, asked]).toEqual(['a', 2])
  beginLogin('another')
  await settled()
  expect(load.data).toBe('b')
})

test.each([
  ['套餐不存在', '套餐不存在'],
  ['操作成功', '加载失败，请稍后重试'],
])('an answer “%s” without data is a failure with the reason “%s”', async (message, reason) => {
  answer = { code: 0, message }
  const load = await open({ succeeded: ({ data }) => data !== '' })
  expect(load.failure).toBe(reason)
})

test.each([
  ['系统繁忙', 'a', undefined],
  ['活动已结束', undefined, '活动已结束'],
])(
  'an offer that shows again and is refused with “%s” shows %s, and why: %s',
  async (message, data, reason) => {
    answer = { code: 0, data: 'a' }
    const load = await open({ mayEnd: true })
    answer = { code: -1, message }
    await showAgain()
    expect([load.data, load.failure]).toEqual([data, reason])
  },
)
