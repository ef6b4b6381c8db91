/*
 * Sends requests through `request`, `inquire` and `requestPage` with a mocked `fetch`, and checks
 * what becomes of the answers: the reply, the stored login, the dialogs and the open screens.
 * `answer` queues responses, which `fetch` hands out in the order of its calls, and `fieldsOf`
 * reads back what was sent. Tests in which the login or customer changes midway keep the `resolve`
 * of a pending response instead, so that they decide when it arrives. Login, dialogs, screens and
 * reactions are shared between the tests, so `beforeEach` sets them up anew.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { modals, notice } from '@/platform/dialogs/dialogs'
import { optional } from '@/platform/json'
import { openScreens, push, startScreens, topScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { appState } from './appState'
import { cartCount, cartLists } from './cartContract'
import { hasChangedSince, noteChange } from './changes'
import { endpoint, typed } from './endpoint'
import { redirectTo, returnRoute } from './navigation'
import { personal } from './personal'
import { followReplies } from './replyReactions'
import { inquire, lostText, reasonOf, request, requestPage, toastIfFailed } from './request'
import { routes } from './routeTable'
import { holdRequests, sendAhead } from './send'
import { beginLogin, changeCustomer, currentCustomer, endLogin, storedToken } from './session'

const storeInfo = endpoint('/api/store/info', { fields: typed<{ store_id?: number }>() })
const salesmen = endpoint('/api/salesmen', { data: [''], bare: true })

const sent = vi.fn<(address: string, options?: RequestInit) => Promise<Response>>()
const answer = (...bodies: unknown[]) => {
  for (const body of bodies) {
    // A string is sent as it stands, so that a test can also answer with something that isn't
    // JSON.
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
  endLogin()
  sent.mockReset()
  vi.stubGlobal('fetch', sent)
  // Emptied in place, because the dialogs and the tests share this one array.
  modals.splice(0)
  startScreens(routes)
  // Without this, `request` would keep its default reactions, which neither ask the user to log in
  // nor open the screen of the closed shop.
  followReplies()
})

test('a request with fields is a POST, and the caller’s fields take precedence over the common ones', async () => {
  answer({ code: 0 }, { code: 0 }, { code: 0 })
  await request(cartCount)
  // `fieldsFor` gives undefined for an endpoint without fields, so no method is set and `fetch`
  // uses GET.
  expect(sent.mock.calls[0]?.[1]?.method).toBeUndefined()
  expect(fieldsOf()).toEqual({ app_type: 'app', app_type_name: 'APP' })

  beginLogin('abc')
  stored('store', { store_id: 0 }).set({ store_id: 7 })
  // Even an empty object makes this a POST. The token and the stored `store_id` 7 are added to it,
  // and the call with `store_id` 9 below overrides the 7.
  await request(storeInfo, {})
  expect(sent.mock.calls[1]?.[1]?.method).toBe('POST')
  expect(fieldsOf(1)).toEqual({ app_type: 'app', app_type_name: 'APP', token: 'abc', store_id: '7' })

  await request(storeInfo, { store_id: 9 })
  expect(fieldsOf(2).store_id).toBe('9')
})

test('fields that are 0 or empty are sent, too, and only those without a value are left out', async () => {
  type Filter = Record<'status' | 'keyword' | 'is_free' | 'brand' | 'ids' | 'page', unknown>
  answer({ code: 0 })
  const goods = endpoint('/api/goods', { fields: typed<Filter>() })
  // Only `undefined` leaves a field out. `null` is sent as an empty string, and an array as JSON.
  await request(goods, { status: 0, keyword: '', is_free: false, brand: null, ids: [3, 4], page: undefined })
  const common = { app_type: 'app', app_type_name: 'APP' }
  expect(fieldsOf()).toEqual({
    ...common,
    status: '0',
    keyword: '',
    is_free: 'false',
    brand: '',
    ids: '[3,4]',
  })
})

test('the answer to a request sent ahead is used once, and never for a different user', async () => {
  // The request sent ahead takes answer 1, which the first `request` then uses, so the second one
  // has to fetch answer 2. Answer 3 goes to the next request sent ahead, but the login changes
  // before it is used. The last `request` therefore fetches answer 4.
  answer({ code: 1 }, { code: 2 }, { code: 3 }, { code: 4 })
  sendAhead(storeInfo.path, { store_id: 9 })
  const codes = [await request(storeInfo, { store_id: 9 }), await request(storeInfo, { store_id: 9 })]
  expect(codes.map(({ code }) => code)).toEqual([1, 2])

  sendAhead(storeInfo.path, { store_id: 9 })
  beginLogin('abc')
  expect((await request(storeInfo, { store_id: 9 })).code).toBe(4)
})

test('held requests are sent when they are released, and later ones at once', async () => {
  let release = () => {}
  holdRequests(new Promise((resolve) => (release = resolve)))
  answer({ code: 0, data: 1 }, { code: 0 })
  const first = request(cartCount)
  await Promise.resolve()
  expect(sent).not.toHaveBeenCalled()
  release()
  expect((await first).data).toBe(1)
  // Not awaited, as the next line expects that `fetch` is called before `request` returns.
  void request(cartCount)
  expect(sent).toHaveBeenCalledTimes(2)
})

test('an answer that isn’t a reply counts as lost, and malformed fields as missing', async () => {
  // None of these has a code that can be read as a number, so `readReply` gives undefined and
  // `ask` replies with `lost`.
  const bodies = ['<h1>502</h1>', 'null', {}, { code: null }, { code: '' }, { code: 'ok' }, { code: [] }]
  answer(...bodies)
  const replies = await Promise.all(bodies.map(() => request(cartCount)))
  expect(replies.map(({ lost, message }) => lost && message)).toEqual(bodies.map(() => lostText))
  expect(replies.every(({ code }) => code < 0)).toBe(true)

  beginLogin('abc')
  // The text '0' is read as the number 0. The malformed `refreshtoken` becomes an empty string,
  // which `ask` doesn't store, so the token stays 'abc'.
  answer({ code: '0', refreshtoken: {}, data: '3' }, { code: 0, data: [{ sku_id: '5' }, null] }, ['林晓'])
  expect(await request(cartCount)).toMatchObject({ code: 0, data: 3, lost: false })
  // The `null` in the list is dropped, and fields that the shop left out get the values of the
  // endpoint's example.
  expect((await request(cartLists)).data).toEqual([{ cart_id: 0, sku_id: 5, num: 0 }])
  // The endpoint is `bare`, so an answer without a code is wrapped as the data of a reply with
  // code 0.
  expect(await request(salesmen)).toMatchObject({ code: 0, data: ['林晓'] })
  expect(storedToken()).toBe('abc')
})

test('a request without an answer is lost', async () => {
  sent.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  expect(await request(cartLists)).toMatchObject({ lost: true, message: lostText, data: [] })
})

test('a slow answer is waited for, but not for ever', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  // This promise settles only when the signal aborts. The reply must therefore come from the time
  // limit of the sender, which lies between 30 and 90 seconds.
  sent.mockImplementationOnce(
    (_, options) =>
      new Promise((_, lose) => options?.signal?.addEventListener('abort', () => lose(new TypeError()))),
  )
  const answered = vi.fn()
  void request(cartCount).then(answered)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(answered).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(answered).toHaveBeenCalledWith(expect.objectContaining({ lost: true }))
})

test('an answer has the shop’s time, from which countdowns begin, or the phone’s if the shop sends none', async () => {
  // The shop's time is in seconds and may be text. Without it `readAs` gives 0, and `toReply`
  // takes the phone's clock instead.
  answer({ code: 0, data: 3, timestamp: '1600000000' }, { code: 0, data: 3 })
  expect((await request(cartCount)).timestamp).toBe(1_600_000_000)
  const { timestamp } = await request(cartCount)
  expect(Math.abs(timestamp * 1000 - Date.now())).toBeLessThan(60_000)
})

test('lists of goods are outdated after a request that changes them, even if its answer gets lost', async () => {
  const choose = endpoint('/api/store/choose', { changes: true })
  // A test of a different file may have noted a change at a faked time.
  vi.spyOn(Date, 'now').mockReturnValueOnce(0)
  // Noted at the time 0, this change lies before each `loaded` below.
  noteChange()
  const isOutdatedBy = async (asks: typeof choose) => {
    // Keeps `loaded` from falling into the same millisecond as the change noted in the round
    // before.
    await new Promise((resolve) => setTimeout(resolve, 2))
    const loaded = Date.now()
    await request(asks)
    return hasChangedSince(loaded)
  }
  answer({ code: 0 }, { code: 0 })
  expect(await isOutdatedBy(endpoint('/api/store/info'))).toBe(false)
  expect(await isOutdatedBy(choose)).toBe(true)
  // The shop may have carried out a request whose answer got lost, so `ask` notes the change
  // before it looks at the answer.
  sent.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  expect(await isOutdatedBy(choose)).toBe(true)
})

test('an answer without the key that it needs counts as a refusal', async () => {
  const code = endpoint('/api/login/mobileCode', { data: { key: '' }, needs: 'key' })
  // The second answer has code 0 but no key, so `toReply` lowers the code to -1. Its message
  // speaks of success and would mislead the user, so `failedText` replaces it.
  answer({ code: 0, message: '操作成功', data: { key: 'k1' } }, { code: 0, message: '操作成功', data: [] })
  expect(await request(code)).toMatchObject({ code: 0, data: { key: 'k1' } })
  expect(await request(code)).toMatchObject({ code: -1, message: '操作失败，请稍后重试' })
})

test('an answer without data, as from a busy server, isn’t an empty list', async () => {
  // The first answer has no `data` at all, which makes `toReply` strict: 429 isn't 0, so the code
  // becomes -1. In the second one `data` is present, though null, and code 0 makes it an empty
  // list.
  answer({ code: 429, message: 'Too Many Requests' }, { code: 0, message: '操作成功', data: null })
  expect(await request(cartLists)).toMatchObject({ code: -1, message: '操作失败，请稍后重试' })
  expect(await request(cartLists)).toMatchObject({ code: 0, data: [] })
})

// The words for a busy shop must not match too much. “请先维护提现账户” shares 维护 with “系统维护”, but tells
// the user what to do. The empty message becomes `failedText`, which `busyAsLost` leaves alone.
test.each([
  ['系统繁忙，请稍后再试', false],
  ['服务器错误', false],
  ['请求失败', false],
  ['访问过快', false],
  ['系统维护', false],
  ['账户异常', true],
  ['请先维护提现账户', true],
  ['请求参数错误', true],
  ['订单超时已关闭', true],
  ['', true],
])('to a question, “%s” is an answer: %s', async (message, isAnswer) => {
  // One answer each for `inquire`, `requestPage` and `request`.
  answer(...Array<object>(3).fill({ code: -1, message }))
  expect(await inquire(cartLists)).toMatchObject({ answered: isAnswer, lost: !isAnswer })
  const page = await requestPage(cartLists, undefined, { page: 1, page_size: 10 })
  expect(page).toMatchObject({ answered: isAnswer, lost: !isAnswer })
  // `request` may have sent something, so it takes every message as a refusal.
  expect(await request(cartLists)).toMatchObject({ answered: true })
})

test('where only the data matters, a refusal that has it is a success', async () => {
  // With `anyCode` the code -1 doesn't matter as long as there is data, and `toReply` raises it to
  // 0. Empty text counts as no data, so the second answer stays a refusal and keeps the shop's
  // message.
  const balance = endpoint('/api/balance', { needs: true, anyCode: true, data: optional({ balance: '' }) })
  answer({ code: -1, data: { balance: '5.00' } }, { code: -1, message: '系统繁忙', data: '' })
  expect(await request(balance)).toMatchObject({ code: 0, data: { balance: '5.00' } })
  expect(await request(balance)).toMatchObject({ code: -1, message: '系统繁忙' })
})

test('a refusal always has a reason', async () => {
  // A sum alone, no message and “操作成功” explain nothing, so the user reads a general text instead.
  // -10009 has a text of its own, which also wins over the caller's.
  const reasons = [
    { code: -1, message: '库存不足' },
    { code: -1, message: '￥12' },
    { code: -1 },
    { code: -10009 },
    { code: 2 },
    { code: 0, message: '操作成功' },
  ]
  answer(...reasons)
  const told = await Promise.all(
    reasons.map(async () => {
      const reply = await request(cartCount)
      notice.title = ''
      // `true` makes each reply count as failed, whatever its code is.
      expect(toastIfFailed(reply, true)).toBe(true)
      return [notice.title, reasonOf(reply, '商品已下架')]
    }),
  )
  expect(told).toEqual([
    ['库存不足', '库存不足'],
    ['操作失败，请稍后重试', '商品已下架'],
    ['操作失败，请稍后重试', '商品已下架'],
    ['请先登录', '请先登录'],
    ['操作失败，请稍后重试', '商品已下架'],
    ['操作失败，请稍后重试', '商品已下架'],
  ])
})

test('the shop can replace the token', async () => {
  beginLogin('old')
  answer({ code: 0, refreshtoken: 'new' })
  await request(cartCount)
  expect(storedToken()).toBe('new')
})

test('the user is told once that the login has ended, and the new login leads back', async () => {
  vi.useFakeTimers()
  const route = '/pages/goods/detail/detail?sku_id=7&source_member=5'
  redirectTo(route)
  beginLogin('abc')
  const userInfo = personal('userInfo', { username: '' })
  userInfo.set({ username: 'kangning' })
  const ended = { code: 8888, message: '登录已失效' }
  // Three answers for the requests sent together, and one for the request after the user has
  // confirmed.
  answer(ended, ended, ended, ended)
  const replies = await Promise.all([1, 2, 3].map(() => request(cartLists)))
  // The code is below 0 and the message is empty, so `reasonOf` gives no text: the dialog has
  // already told the user.
  expect(replies.map((reply) => reply.code < 0 && reasonOf(reply))).toEqual(['', '', ''])
  expect(modals.map((modal) => modal.content)).toEqual(['登录已失效'])

  modals[0]?.answer(true)
  // Moves no time forward, but lets `askToLogIn` go on after the answer, end the login and open
  // the login screen.
  await vi.advanceTimersByTimeAsync(0)
  expect(openScreens.value.map(({ path }) => path)).toEqual(['/otherpages/login/login/login'])
  expect(returnRoute(topScreen.value.query.back)).toBe(route)
  expect([storedToken(), userInfo.get(), stored('loginLock', 0).get()]).toEqual([undefined, undefined, 1])

  // Gets the fourth answer while `logoutShown` is still set, so no second question appears.
  await request(cartLists)
  expect(modals).toHaveLength(0)
  // From here on a question could be shown again. That none follows for the visitor is then due to
  // `isVisitor`, not to the pause.
  await vi.advanceTimersByTimeAsync(5000)
  const unknown = { code: -10009, message: '请先登录' }
  answer(unknown, { ...unknown, code: -10010 })
  // A visitor has no login that could end.
  expect((await request(cartLists)).message).toBe('请先登录')
  expect(modals).toHaveLength(0)
  beginLogin('def')
  // For -10010 `ask` drops the token at once. After 8888 it stays until the user has confirmed.
  await request(cartLists)
  expect(storedToken()).toBeUndefined()
  modals[0]?.answer(true)
  // The login screen is already open, so `leaveToLogin` opens it again with the same `back`. The
  // five seconds also reset `logoutShown` for the tests that follow.
  await vi.advanceTimersByTimeAsync(5000)
  expect(returnRoute(topScreen.value.query.back)?.split('#')[0]).toBe(route)
  vi.useRealTimers()
})

test('a late answer to an earlier login doesn’t change the current one', async () => {
  beginLogin('first')
  const answers: ((response: Response) => void)[] = []
  sent.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const replies = [request(cartCount), request(cartCount), request(cartCount)]
  beginLogin('second')
  // Each of these would affect the second login if `ask` didn't compare `loginTime`: the first
  // would ask the user to log in, the second would drop the token, and the third would replace it.
  const bodies = [{ code: 8888, message: '' }, { code: -10009 }, { code: 0, refreshtoken: 'third' }]
  bodies.forEach((body, index) => answers[index]?.(new Response(JSON.stringify(body))))
  await Promise.all(replies)
  expect(modals).toHaveLength(0)
  expect(storedToken()).toBe('second')
})

test.each([
  ['a new login', () => beginLogin('second')],
  ['a new customer', () => changeCustomer({ username: 'kangning', nickname: '康宁大药房' })],
])('the answer to a request from before %s is ignored', async (_, change) => {
  beginLogin('first')
  let reply: (response: Response) => void = () => undefined
  sent.mockImplementation(() => new Promise((resolve) => (reply = resolve)))
  const asked = request(cartCount)
  change()
  reply(new Response('{"code":0,"data":3}'))
  // The 3 in the answer belongs to the former user. `over` carries no data, so the reply has the 0
  // of the endpoint's example.
  expect(await asked).toMatchObject({ answered: false, lost: false, message: '', data: 0 })

  const other = request(cartCount)
  beginLogin('third')
  // An unreadable answer is normally `lost`. As the user has changed meanwhile, `ask` gives
  // `over`, and no network error is reported.
  reply(new Response('502 Bad Gateway'))
  expect(await other).toMatchObject({ answered: false, lost: false, message: '' })
})

// With `strict`, code 1 is a failure even though it brings data, and becomes -1. Without `strict`,
// any code from 0 up would pass.
test.each([
  ['a good answer', { code: 0, data: { id: 1 } }, 0, ''],
  ['a code above 0', { code: 1, message: '余额不足', data: { id: 1 } }, -1, '余额不足'],
  ['no data', { code: 0, message: '操作成功' }, -1, '操作失败，请稍后重试'],
])('where only the code 0 with data is a success, %s is read correctly', async (_, body, code, message) => {
  answer(body)
  const account = endpoint('/api/account', { strict: true, needs: true, data: { id: 0 } })
  expect(await request(account)).toMatchObject({ code, message, answered: true })
})

// The two cases hold for different reasons. `own` makes `ask` compare the login instead of the
// customer from the start. The second endpoint brings no data, so only the login is compared once
// the answer is there.
test.each([
  ['a payment goes on', { ...cartCount, own: true }],
  ['what was done still applies', endpoint('/api/memberbankaccount/add')],
])('%s when the salesman’s customer changes', async (_, asks) => {
  beginLogin('first')
  let reply: (response: Response) => void = () => undefined
  sent.mockImplementation(() => new Promise((resolve) => (reply = resolve)))
  const asked = request(asks)
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  reply(new Response('{"code":0,"data":3}'))
  expect(await asked).toMatchObject({ lost: false, data: 3 })
})

test('of several logins the one begun last wins, whichever is answered first', async () => {
  const answers: ((response: Response) => void)[] = []
  sent.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  // `needs: 'token'` marks a request that brings a login, so `ask` registers it with
  // `beginLoggingIn`, and a later one makes it outdated.
  const logIn = () => request(endpoint('/api/login/login', { data: { token: '' }, needs: 'token' }))
  const replies = [logIn(), logIn()]
  const bring = (place: number, token: string) =>
    answers[place]?.(new Response(JSON.stringify({ code: 0, data: { token } })))
  bring(0, 'older')
  // This answer comes first and is good, but a newer login was already under way, so its token is
  // withheld.
  expect(await replies[0]).toMatchObject({ answered: false, lost: false, message: '', data: { token: '' } })
  bring(1, 'newer')
  expect(await replies[1]).toMatchObject({ lost: false, data: { token: 'newer' } })

  const late = logIn()
  // No newer request to log in exists here. The changed `loginTime` alone makes the late answer
  // void.
  beginLogin('of another tab')
  bring(2, 'late')
  expect(await late).toMatchObject({ answered: false, lost: false, message: '' })
})

test('after a login in another tab, a tap sends nothing even if this tab hasn’t heard of it yet', async () => {
  beginLogin('first')
  // `ask` reads the user before and after `syncWithOtherTabs`. This entry makes the two differ, so
  // it gives up before sending. By the next request the tab has caught up, and it is sent as
  // usual.
  stored('loginChangedAt', 0).set(Date.now() + 9)
  expect(await request(cartCount)).toMatchObject({ answered: false, lost: false, message: '' })
  expect(sent).not.toHaveBeenCalled()
  answer({ code: 0, data: 3 })
  expect(await request(cartCount)).toMatchObject({ data: 3 })
})

test('a late answer still renews the token after the salesman has switched customers', async () => {
  beginLogin('first')
  let reply: (response: Response) => void = () => undefined
  sent.mockImplementation(() => new Promise((resolve) => (reply = resolve)))
  const counted = request(cartCount)
  const former = currentCustomer()
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  // A change of customer keeps the login, so `ask` renews the token first and only then discards
  // the reply, which was for the former customer.
  reply(new Response(JSON.stringify({ code: 0, refreshtoken: 'renewed' })))
  await counted
  expect(storedToken()).toBe('renewed')
  expect(currentCustomer()).not.toBe(former)
})

test('a closed shop opens its screen once', async () => {
  // `closeShop` acts only while `siteState` is above 0, so the -3 must not remain for other tests.
  onTestFinished(() => void (appState.siteState = 1))
  push({ path: '/pages/order/list/list', query: {} })
  // The request sent ahead takes the first answer, and the two calls for `cartCount` take the
  // others.
  answer(...Array.from({ length: 3 }, () => ({ code: -3, message: '已打烊' })))
  sendAhead(cartLists.path)
  expect((await request(cartCount)).message).toBe('')
  expect([topScreen.value.path, appState.siteState]).toEqual([
    '/otherpages/storeclose/storeclose/storeclose',
    -3,
  ])
  // The back key mustn't lead to screens that can't be used.
  expect(openScreens.value).toHaveLength(1)
  // The app already knows, so `closeShop` returns false and the answer is read as an ordinary
  // refusal with the shop's own message.
  expect((await request(cartCount)).message).toBe('已打烊')
  // The closed shop had answered the request that was sent ahead, so it is sent again.
  answer({ code: 0, data: [{ sku_id: 5 }] })
  expect(await request(cartLists)).toMatchObject({ code: 0 })
})
