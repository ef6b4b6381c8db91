/*
 * Plays out what happens to a paid-for request whose answer is late, refused or lost, on fake
 * timers and with a stubbed `fetch`. `send` and `lose` leave an order behind, `made` is what the
 * shop then says about it, and `after` asks for a number of seconds. Each call of `order()` builds
 * a new object, so the calls share just the stored doubts and the login. That lets one test act as
 * several tabs.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { wait } from '@/platform/wait'
import { beginLogin, endLogin } from '@/services/session'
import { doubtAbout, type Unfound } from './doubts'

/** What the shop says when it is asked for the order. */
let made: object | Unfound
const theirs = {}
const mine = {}

const order = () => doubtAbout({ kind: 'order', about: { id: 0 }, ask: async () => made })

const refused = { code: -1 }
/**
 * `send` keeps a doubt after this answer, whereas the -1 above counts as a refusal and leaves
 * none.
 */
const lost = { code: -Infinity }

/** Sends an order whose answer arrives, or gets lost, after some seconds. */
const send = (seconds: number, answer = lost) =>
  order().send({ id: 1 }, () => wait(seconds * 1000).then(() => answer))

async function lose(seconds = 0) {
  // Not awaited yet: the answer hangs on a fake timer, so waiting for it before moving the clock
  // would never end.
  const sent = send(seconds)
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  await sent
}

/** What is known after so many seconds of asking; "open" if the asking goes on. */
async function after(seconds: number) {
  let known: unknown = 'open'
  let isWanted = true
  const settled = order()
    .settle(() => isWanted)
    .then((result) => isWanted && (known = result))
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  // Ends the asking. The extra second wakes `settle` from its pause between two questions, and a
  // result that comes only then is dropped. So `after(18)` moves the clock by 19 seconds.
  isWanted = false
  await vi.advanceTimersByTimeAsync(1000)
  await settled
  return known
}

beforeEach(() => {
  vi.useFakeTimers()
  made = 'nothing'
  // The token of each member is the member's id.
  vi.stubGlobal('fetch', async (address: string) => {
    const member_id = Number(new URL(address, 'http://shop').searchParams.get('token'))
    return new Response(JSON.stringify({ code: 0, data: { member_id } }))
  })
  beginLogin('7')
})
afterEach(() => {
  endLogin()
  // Doubts outlast a login, so one left here would show up in the next test.
  localStorage.clear()
  vi.useRealTimers()
})

test('nothing is in doubt before anything was sent', async () => {
  expect(await after(0)).toBe('nothing')
})

test('a refused order isn’t in doubt, whatever the shop lists', async () => {
  made = theirs
  const sent = send(0, refused)
  await vi.advanceTimersByTimeAsync(0)
  expect(await sent).toEqual(refused)
  expect(order().isPossible()).toBe(false)
})

test('a doubt still ends after the phone’s clock was put back', async () => {
  await lose()
  // The loss now lies an hour in the future. `isOver` takes the distance without its sign, so
  // 3,600,000 ms exceed the 20,000 allowed and the first answer is final.
  vi.setSystemTime(Date.now() - 3_600_000)
  expect(await after(0)).toBe('nothing')
})

test('an order that isn’t there twenty seconds after its answer got lost won’t come any more', async () => {
  await lose(50)
  // This ends 19 seconds after the loss. The two seconds below make it 21, past the limit of 20.
  expect(await after(18)).toBe('open')
  await vi.advanceTimersByTimeAsync(2000)
  // Nobody is waiting to hear this, so the doubt stays.
  expect(await order().settle(() => false)).toBe('nothing')
  expect(order().get()).toEqual({ id: 1 })
  expect(await after(0)).toBe('nothing')
  expect(order().get()).toBeUndefined()
})

test('leaving the page loses the answer', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(2000)
  // Notes the loss at 2 seconds instead of 50, so the 20 seconds count from here. `after(18)`
  // stops at 19 of them, and the next call passes the limit.
  window.dispatchEvent(new Event('pagehide'))
  expect(await after(18)).toBe('open')
  expect(await after(3)).toBe('nothing')
})

test('nothing is sent while another tab waits for an answer', async () => {
  const request = vi.fn(async () => refused)
  void send(50)
  expect(await order().send({ id: 2 }, request)).toMatchObject({ lost: true })
  expect(request).not.toHaveBeenCalled()
  expect(order().get()).toEqual({ id: 1 })
})

test('it only matters who the member is when something may be in doubt', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(0)
  beginLogin('7')
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')))
  // A stored doubt from an earlier login forces the question who the member is, and that fails
  // here. Once the storage is empty, `settle` returns before it needs the shop.
  expect(await order().settle(() => false)).toBe('silent')
  order().forget()
  localStorage.removeItem('doubts')
  expect(await order().settle(() => false)).toBe('nothing')
})

test('another tab waits as long as the answer may still come', async () => {
  void send(50, refused)
  // No loss is noted yet, so `isOver` adds the network's timeout to the 20 seconds. The order
  // turns up at 49 seconds, one before the refusal would arrive.
  expect(await after(40)).toBe('open')
  setTimeout(() => (made = mine), 8000)
  expect(await after(12)).toBe(mine)
})

test('an order that another tab has found and forgotten is still in doubt in the tab that loses its answer', async () => {
  const sent = send(5)
  await vi.advanceTimersByTimeAsync(0)
  made = mine
  expect(await after(0)).toBe(mine)
  order().forget()
  // The answer gets lost now, and `lose` puts the forgotten doubt back. Otherwise `settle` would
  // say 'nothing' and the member could order twice.
  await vi.advanceTimersByTimeAsync(5000)
  await sent
  expect(await after(0)).toBe(mine)
})

test('a doubt belongs to its member, whoever uses the phone in between', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(0)
  beginLogin('8')
  made = theirs
  // Once the shop has named member 8, the doubt of member 7 drops out and nothing is asked, so
  // `theirs` isn't returned.
  expect(await after(1)).toBe('nothing')
  beginLogin('7')
  made = mine
  expect(await after(1)).toBe(mine)
})

test('the app stops asking when somebody else logs in', async () => {
  await lose()
  const settled = order().settle(() => true)
  await vi.advanceTimersByTimeAsync(500)
  // Falls into the pause between two questions. `settle` compares the customer after the pause,
  // before it asks again.
  beginLogin('8')
  made = theirs
  await vi.advanceTimersByTimeAsync(1000)
  expect(await settled).toBe('silent')
})

test('if the shop never answers, the app stops asking when nothing more can come, but the order stays in doubt', async () => {
  await lose()
  made = 'silent'
  expect(await after(18)).toBe('open')
  // Only 'nothing' removes a doubt, so a final 'silent' ends the asking and keeps the order.
  expect(await after(3)).toBe('silent')
  expect(order().get()).toEqual({ id: 1 })
  order().forget()
  expect(await after(0)).toBe('nothing')
})

test('a member who was asked to look for an order may send a new one, and the old one isn’t in doubt for ever', async () => {
  await lose()
  order().leaveToUser()
  expect(await order().send({ id: 2 }, async () => refused)).toBe(refused)
  // The shop has refused the new one, so the old one is still in doubt.
  expect(order().get()).toEqual({ id: 1 })
  expect(order().isLeftToUser()).toBe(true)
  const halfDay = 12 * 3_600_000
  // The age counts from when the first order was sent: one second short of half a day here, one
  // second past it after the next step.
  vi.setSystemTime(Date.now() + halfDay - 1000)
  expect(order().isPossible()).toBe(true)
  vi.setSystemTime(Date.now() + 2000)
  expect(order().isPossible()).toBe(false)
})
