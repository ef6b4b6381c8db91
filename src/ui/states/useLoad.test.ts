/*
 * Runs `useLoad` in a small app against a stubbed `fetch` and checks when it asks, which answer it
 * keeps and what it does with a failure. A test sets `answer`, triggers a load through `open`, a
 * show, a login or a choice, waits with `settled`, and then reads the state. `asked` counts the
 * requests, which shows where none was sent. Login, screen stack and `fetch` are global and are
 * set anew before each test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick, ref, type App } from 'vue'
import { relaunch } from '@/platform/screens'
import { endpoint } from '@/services/endpoint'
import { lostText, request } from '@/services/request'
import { beginLogin, changeCustomer, endLogin } from '@/services/session'
import { loadAnew, useLoad, type Load, type LoadOptions } from './useLoad'

const greeting = endpoint('/api/greeting', { data: '' })
type Options = LoadOptions<string, Record<never, never>>

/**
 * Read at the moment of each request, so a test must set it before the step that triggers the
 * load.
 */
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

/**
 * Real time, not fake: it lets the watchers, the request and the handling of its answer all
 * finish.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5))

/** The app comes back to the foreground. */
async function showAgain() {
  document.dispatchEvent(new Event('visibilitychange'))
  await settled()
}

/**
 * Calls `useLoad` inside `setup`, because it needs a component for its watchers and its cleanup.
 * It returns after the first load, if there is one, has been answered.
 */
async function open(options?: Options) {
  let load: Load<string> | undefined
  const app: App = createApp({
    setup() {
      load = useLoad(() => request(greeting), options)
      return () => ''
    },
  })
  // A component left mounted would go on reacting to later shows and logins and would raise
  // `asked` in other tests.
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
  // Three requests were sent, but the last one was quiet and data were there, so its failure is
  // not shown.
  expect([load.data, load.failure, asked]).toEqual(['b', undefined, 3])
  expect(refused).not.toHaveBeenCalled()

  // A load that the user has asked for shows its failure.
  await load.load()
  expect([load.data, load.failure]).toEqual(['b', '系统繁忙'])
  // A busy shop counts as no answer, so the failure is shown without a call of `refused`. The next
  // message is a real refusal and does call it.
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
  // The second request repaired the failed first one. After that, neither the second show nor the
  // new customer asked again, or `data` would be `b`.
  expect([load.data, asked]).toEqual(['a', 2])
  beginLogin('another')
  await settled()
  expect(load.data).toBe('b')
})

// The code is 0, but the test's own `succeeded` rejects the empty data. The shop's message is then
// the reason, unless it speaks of success, which would make no sense as one.
test.each([
  ['套餐不存在', '套餐不存在'],
  ['操作成功', '加载失败，请稍后重试'],
])('an answer “%s” without data is a failure with the reason “%s”', async (message, reason) => {
  answer = { code: 0, message }
  const load = await open({ succeeded: ({ data }) => data !== '' })
  expect(load.failure).toBe(reason)
})

// `mayEnd` lets a refusal replace the data even after a quiet load. A busy shop hasn't refused, so
// the offer stays.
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

test('what was loaded for a customer is gone when a different one is served, or after the login', async () => {
  beginLogin('salesman')
  answer = { code: 0, data: 'a' }
  const load = await open({ membersOnly: true })
  answer = { code: 0, data: 'b' }
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  // One tick is enough for the watcher but not for the new answer, so this catches the old
  // customer's data being shown in between.
  await nextTick()
  expect(load.data).toBeUndefined()
  await settled()
  expect(load.data).toBe('b')
  endLogin()
  await settled()
  // For `membersOnly`, the logout drops the data and asks for a login instead of sending a
  // request.
  expect([load.data, load.needsLogin]).toEqual([undefined, true])
})

/**
 * Outside the test, because the rows of the table below refer to it when the file loads.
 */
const isDue = ref(false)
test.each<[string, Options, (load: Load<string>) => unknown]>([
  ['the login', { membersOnly: true }, () => beginLogin('customer')],
  ['what the data depend on', { when: () => isDue.value }, () => (isDue.value = true)],
  ['its first call', { lazy: true }, (load) => load.load()],
])('loading waits for %s', async (_, options, begin) => {
  answer = { code: 0, data: 'a' }
  isDue.value = false
  const load = await open(options)
  // Showing the screen again must not get round the condition either, hence the count of 0 below.
  await showAgain()
  expect([load.data, asked]).toEqual([undefined, 0])
  await begin(load)
  await settled()
  expect([load.data, asked]).toEqual(['a', 1])
})

test('of two loads, only the answer to the later one counts, whichever comes first', async () => {
  // Holds one resolver for each request in the order sent, so the test decides which answer
  // arrives first.
  const answers: ((data: string) => void)[] = []
  vi.stubGlobal(
    'fetch',
    () => new Promise((resolve) => answers.push((data) => resolve(Response.json({ code: 0, data })))),
  )
  const load = await open()
  void load.load()
  await settled()
  answers[0]?.('old')
  await settled()
  // The first answer is outdated when it arrives. It may neither set the data nor end `busy`,
  // since the second request is still running.
  expect([load.data, load.busy]).toEqual([undefined, true])
  answers[1]?.('new')
  await settled()
  expect([load.data, load.busy]).toEqual(['new', false])

  void load.load()
  void load.load()
  await settled()
  // Requests 2 and 3 are answered in reverse: `newest` is taken, and `late`, which belongs to the
  // earlier call, is dropped.
  answers[3]?.('newest')
  await settled()
  answers[2]?.('late')
  await settled()
  expect(load.data).toBe('newest')
})

test('what depends on a choice is loaded again after each new choice', async () => {
  answer = { code: 0, data: 'a' }
  const hasChosen = ref(true)
  const load = await open({ when: () => hasChosen.value })
  hasChosen.value = false
  // Without this wait the ref would go from true to false and back before the watcher runs, which
  // would then see no change and load nothing.
  await settled()
  answer = { code: 0, data: 'b' }
  hasChosen.value = true
  await settled()
  expect([load.data, asked]).toEqual(['b', 2])
})

// An answer is the first if there were no data before it. With `once`, the second show sends no
// request, so there is no second entry.
test.each([
  [{}, [true, false]],
  [{ once: true }, [true]],
])(
  'with %o, a screen that opens and shows again gets answers of which the first is marked: %o',
  async (options, answers) => {
    answer = { code: 0, data: 'a' }
    const got: boolean[] = []
    await open({ ...options, loaded: (_, isFirst) => got.push(isFirst) })
    await showAgain()
    expect(got).toEqual(answers)
  },
)

test('a lost answer is asked for again when the connection returns, and a refusal ends an offer', async () => {
  // Keeps the stub that answers, to put it back when the connection returns.
  const answers = globalThis.fetch
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError()))
  const load = await open()
  expect([load.failure, load.lost]).toEqual([lostText, true])
  vi.stubGlobal('fetch', answers)
  answer = { code: 0, data: 'a' }
  window.dispatchEvent(new Event('online'))
  await settled()
  expect([load.data, load.failure, load.lost]).toEqual(['a', undefined, false])
  answer = { code: -1, message: '活动已结束' }
  // A plain `load` would keep `a` beside the failure. `loadAnew` removes it, because the shop has
  // answered with a refusal.
  await loadAnew(load)
  expect([load.data, load.failure]).toEqual([undefined, '活动已结束'])
})

// `once` only holds back a reload when there are data, and a refused first load has left none.
test('what is only loaded once is asked for again on the next show if the shop has refused it', async () => {
  answer = { code: -1, message: '请先完善资料' }
  const load = await open({ once: true })
  expect(load.failure).toBe('请先完善资料')
  answer = { code: 0, data: 'a' }
  await showAgain()
  expect([load.data, load.failure]).toEqual(['a', undefined])
})
