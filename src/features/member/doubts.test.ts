import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { wait } from '@/platform/wait'
import { beginLogin, endLogin } from '@/services/session'
import { doubtAbout, type Unfound } from './doubts'

/** What the shop knows of it. */
let made: object | Unfound
const theirs = {}
const mine = {}

const order = () => doubtAbout({ kind: 'order', about: { id: 0 }, ask: async () => made })

const refused = { code: -1 }
const lost = { code: -Infinity }

/** Sends an order whose answer arrives, or gets lost, after some seconds. */
const send = (seconds: number, answer = lost) =>
  order().send({ id: 1 }, () => wait(seconds * 1000).then(() => answer))

async function lose(seconds = 0) {
  const sent = send(seconds)
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  await sent
}

/** What is known of it after so many seconds of asking; "open" while it is asked for. */
async function after(seconds: number) {
  let known: unknown = 'open'
  let isWanted = true
  const settled = order()
    .settle(() => isWanted)
    .then((result) => isWanted && (known = result))
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  isWanted = false
  await vi.advanceTimersByTimeAsync(1000)
  await settled
  return known
}

beforeEach(() => {
  vi.useFakeTimers()
  made = 'nothing'
  // A member's token is his id.
  vi.stubGlobal('fetch', async (address: string) => {
    const member_id = Number(new URL(address, 'http://shop').searchParams.get('token'))
    return new Response(JSON.stringify({ code: 0, data: { member_id } }))
  })
  beginLogin('7')
})
afterEach(() => {
  endLogin()
  localStorage.clear()
  vi.useRealTimers()
})

test('nothing is in doubt before anything was sent', async () => {
  expect(await after(0)).toBe('nothing')
})

test('what was refused isn’t in doubt, whatever the shop lists', async () => {
  made = theirs
  const sent = send(0, refused)
  await vi.advanceTimersByTimeAsync(0)
  expect(await sent).toEqual(refused)
  expect(order().isPossible()).toBe(false)
})

test('a phone’s clock that is put back keeps nothing in doubt', async () => {
  await lose()
  vi.setSystemTime(Date.now() - 3_600_000)
  expect(await after(0)).toBe('nothing')
})

test('what isn’t there twenty seconds after the loss of its answer doesn’t come any more', async () => {
  await lose(50)
  expect(await after(18)).toBe('open')
  await vi.advanceTimersByTimeAsync(2000)
  // Who only looks doesn't tell the user.
  expect(await order().settle(() => false)).toBe('nothing')
  expect(order().get()).toEqual({ id: 1 })
  expect(await after(0)).toBe('nothing')
  expect(order().get()).toBeUndefined()
})

test('leaving the page loses the answer', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(2000)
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

test('who the member is only matters when there may be something of his', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(0)
  beginLogin('7')
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')))
  expect(await order().settle(() => false)).toBe('silent')
  order().forget()
  localStorage.removeItem('doubts')
  expect(await order().settle(() => false)).toBe('nothing')
})

test('another tab waits as long as an answer might', async () => {
  void send(50, refused)
  expect(await after(40)).toBe('open')
  setTimeout(() => (made = mine), 8000)
  expect(await after(12)).toBe(mine)
})

test('what another tab has found and forgotten stays in doubt where its answer gets lost', async () => {
  const sent = send(5)
  await vi.advanceTimersByTimeAsync(0)
  made = mine
  expect(await after(0)).toBe(mine)
  order().forget()
  await vi.advanceTimersByTimeAsync(5000)
  await sent
  expect(await after(0)).toBe(mine)
})

test('it belongs to the member, whoever uses the phone in between', async () => {
  void send(50)
  await vi.advanceTimersByTimeAsync(0)
  beginLogin('8')
  made = theirs
  expect(await after(1)).toBe('nothing')
  beginLogin('7')
  made = mine
  expect(await after(1)).toBe(mine)
})

test('nobody is asked for it in another login', async () => {
  await lose()
  const settled = order().settle(() => true)
  await vi.advanceTimersByTimeAsync(500)
  beginLogin('8')
  made = theirs
  await vi.advanceTimersByTimeAsync(1000)
  expect(await settled).toBe('silent')
})

test('what the shop doesn’t tell stays in doubt, and is the user’s to decide as soon as nothing more can come', async () => {
  await lose()
  made = 'silent'
  expect(await after(18)).toBe('open')
  expect(await after(3)).toBe('silent')
  expect(order().get()).toEqual({ id: 1 })
  order().forget()
  expect(await after(0)).toBe('nothing')
})
