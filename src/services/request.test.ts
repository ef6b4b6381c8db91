import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { noMember } from '@/features/member/contract'
import { noStore } from '@/features/stores/contract'
import { modals } from '@/platform/dialogs/dialogs'
import { startScreens, topScreen } from '@/platform/screens'
import { storage } from '@/platform/storage'
import { LostRequest, request, sendRequest, StoreClosed } from './request'
import { beginLogin } from './session'
import { useStore } from './appState'

const login = '/otherpages/login/login/login'
const closed = '/otherpages/storeclose/storeclose/storeclose'

const sent = vi.fn<(address: string, options?: RequestInit) => Promise<Response>>()
const answer = (...bodies: unknown[]) => {
  for (const body of bodies) {
    sent.mockResolvedValueOnce(new Response(typeof body === 'string' ? body : JSON.stringify(body)))
  }
}

/** The fields of a request, from its body or its address. */
const fieldsOf = (call = 0) => {
  const [address = '', options] = sent.mock.calls[call] ?? []
  return Object.fromEntries(new URLSearchParams(String(options?.body ?? address.split('?')[1])))
}

beforeEach(() => {
  localStorage.clear()
  sent.mockReset()
  vi.stubGlobal('fetch', sent)
  setActivePinia(createPinia())
  modals.splice(0)
  startScreens()
})

test('fields make a POST, and the caller’s take precedence over the common ones', async () => {
  answer({ code: 0 }, { code: 0 }, { code: 0 })
  await request('/api/cart/count')
  expect(sent.mock.calls[0]?.[1]?.method).toBeUndefined()
  expect(fieldsOf()).toEqual({ app_type: 'app', app_type_name: 'APP' })

  storage.set('token', 'abc')
  storage.set('store', { ...noStore, store_id: 7 })
  await request('/api/site/status', {})
  expect(sent.mock.calls[1]?.[1]?.method).toBe('POST')
  expect(fieldsOf(1)).toEqual({ app_type: 'app', app_type_name: 'APP', token: 'abc', store_id: '7' })

  await request('/api/store/info', { store_id: 9 })
  expect(fieldsOf(2).store_id).toBe('9')
})

test('what isn’t a reply is no success', async () => {
  const bodies = ['<h1>502</h1>', 'null', {}, { code: null }, { code: '' }, { code: 'ok' }, { code: [] }]
  answer(...bodies, { code: '0', refreshtoken: {} })
  const replies = await Promise.all(bodies.map(() => request('/api/cart/count')))
  expect(replies.map(({ code }) => code)).toEqual(bodies.map(() => NaN))

  storage.set('token', 'abc')
  expect((await request('/api/cart/count')).code).toBe(0)
  expect(storage.get('token')).toBe('abc')
})

test('no answer is a lost request', async () => {
  sent.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await expect(request('/api/cart/count')).rejects.toBeInstanceOf(LostRequest)
})

test('the shop can replace the token or take it back', async () => {
  storage.set('token', 'old')
  answer({ code: 0, refreshtoken: 'new' }, { code: -10009, message: '请登录' })
  await request('/api/cart/count')
  expect(storage.get('token')).toBe('new')
  expect((await request('/api/cart/count')).message).toBe('请登录')
  expect(storage.get('token')).toBeUndefined()
})

test('the user is told once that the login has ended, and gets to the login screen', async () => {
  vi.useFakeTimers()
  beginLogin('abc')
  storage.set('userInfo', noMember)
  const ended = { code: 8888, message: '登录已失效' }
  answer(ended, ended, ended, ended)
  const outcomes = await Promise.allSettled([1, 2, 3].map(() => request('/api/cart/lists')))
  expect(outcomes).toEqual([1, 2, 3].map(() => ({ status: 'rejected', reason: false })))
  expect(modals.map((modal) => modal.content)).toEqual(['登录已失效'])

  modals[0]?.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(topScreen.value.path).toBe(login)
  expect([storage.get('token'), storage.get('userInfo'), storage.get('loginLock')]).toEqual([
    undefined,
    undefined,
    1,
  ])

  await request('/api/cart/lists').catch(() => undefined)
  expect(modals).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(5000)
  answer(ended)
  await request('/api/cart/lists').catch(() => undefined)
  expect(modals).toHaveLength(1)
  vi.useRealTimers()
})

test('a late answer to an earlier login doesn’t change the current one', async () => {
  beginLogin('first')
  const answers: ((response: Response) => void)[] = []
  sent.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const replies = [request('/api/cart/count'), request('/api/cart/count'), request('/api/cart/count')]
  beginLogin('second')
  const bodies = [{ code: 8888, message: '' }, { code: -10009 }, { code: 0, refreshtoken: 'third' }]
  bodies.forEach((body, index) => answers[index]?.(new Response(JSON.stringify(body))))
  expect((await Promise.allSettled(replies)).map(({ status }) => status)).toEqual([
    'rejected',
    'fulfilled',
    'fulfilled',
  ])
  expect(modals).toHaveLength(0)
  expect(storage.get('token')).toBe('second')
})

test('a closed shop opens its screen once', async () => {
  answer({ code: -3, message: '已打烊' }, { code: -3, message: '已打烊' })
  await expect(request('/api/cart/count')).rejects.toBeInstanceOf(StoreClosed)
  expect([topScreen.value.path, useStore().siteState]).toEqual([closed, -3])
  expect((await request('/api/cart/count')).message).toBe('已打烊')
})

test('sendRequest calls success or fail, neither for a closed shop, and always complete', async () => {
  answer({ code: -1 }, { code: 8888 }, { code: -3 })
  const heard: string[] = []
  for (const name of ['refused', 'ended', 'closed']) {
    await new Promise<void>((resolve) => {
      sendRequest({
        url: '/api/cart/count',
        success: (reply) => heard.push(`${name} success ${reply.code}`),
        fail: (reason) => heard.push(`${name} fail ${reason}`),
        complete: resolve,
      })
    })
  }
  expect(heard).toEqual(['refused success -1', 'ended fail false'])
})
