/*
 * Tests the wrappers for requests that must not be made twice against small pretend shops, whose
 * state is a local variable. Flags decide whether a request arrives, whether its answer gets
 * through and whether the shop can be asked afterwards. A wrapper remembers an unanswered request
 * between calls, so the steps of a test build on each other and have to use the same `once`. The
 * login is shared by all tests, as the wrappers note which user a request belongs to.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { addOnce, codeAsState, onePer, sendOnce } from './sendOnce'
import { beginLogin, endLogin } from './session'

const answered = { code: 0, message: '', answered: true, lost: false }
/**
 * `lost` is what makes `sendOnce` ask the shop. As the answer to that question, its negative code
 * and non-empty message mean that the outcome is unknown.
 */
const lost = { code: -Infinity, message: '网络异常，请稍后重试', answered: false, lost: true }

/** Each request that arrives adds 1 to a sum in the shop. */
function start() {
  let sum = 0
  // The sum just before the latest request, with which `isDone` compares. It has to be noted
  // before the shop adds, or else no request would look done.
  let before = 0
  // `answers` decides whether the reply to a request gets through, `tells` whether the shop can be
  // asked.
  const shop = { add: () => (sum += 1), answers: true, tells: true }
  const arrives = vi.fn(() => true)
  const send = vi.fn(async () => {
    before = sum
    if (arrives()) shop.add()
    return shop.answers ? answered : lost
  })
  const ask = async () => (shop.tells ? { ...answered, data: sum } : { ...lost, data: 0 })
  return { shop, arrives, send, once: sendOnce(send, { ask, isDone: (now) => now > before }) }
}

// Without this, a user logged in by one test would still be there in the next.
afterEach(() => endLogin())

test('a request that has arrived without an answer is done, and isn’t sent again', async () => {
  const { shop, send, once } = start()
  shop.answers = false
  // The request raises the sum from 0 to 1 and its reply is lost. The shop then says 1, which is
  // more than 0, so the lost reply becomes a success with the state 1.
  expect(await once()).toMatchObject({ code: 0, answered: true, lost: false, state: 1 })
  // The next call is a new request.
  expect(await once()).toMatchObject({ code: 0, state: 2 })
  expect(send).toHaveBeenCalledTimes(2)
})

test('before a lost request is sent again, the shop is asked whether it has arrived since', async () => {
  const { shop, arrives, send, once } = start()
  shop.answers = false
  arrives.mockReturnValue(false)
  // The sum is still 0, so the request isn't done. The reply stays lost and is remembered.
  expect(await once()).toMatchObject(lost)
  // The first request arrives late: the sum is now 1, while `before` is still 0.
  shop.add()
  expect(await once()).toMatchObject({ code: 0 })
  expect(send).toHaveBeenCalledTimes(1)
})

test('nothing is sent until the shop says what became of the last request', async () => {
  const { shop, arrives, send, once } = start()
  Object.assign(shop, { answers: false, tells: false })
  arrives.mockReturnValue(false)
  // The question fails too, so the message says that the outcome is uncertain rather than that the
  // request failed.
  expect((await once()).message).toContain('暂时无法确认')
  expect((await once()).message).toContain('暂时无法确认')
  expect(send).toHaveBeenCalledTimes(1)
  Object.assign(shop, { answers: true, tells: true })
  // The shop now says 0, so the earlier request wasn't done and a new one goes out. Its answer
  // gets through and is returned as it is, without a `state`.
  expect(await once()).toEqual(answered)
  expect(send).toHaveBeenCalledTimes(2)
})

test('a lost request of one user doesn’t hold up the next user', async () => {
  const { shop, send, once } = start()
  Object.assign(shop, { answers: false, tells: false })
  beginLogin('first')
  await once()
  beginLogin('second')
  await once()
  // The first user's request is still open, but it belongs to a different login. So the second
  // call sends at once, although the shop can't be asked.
  expect(send).toHaveBeenCalledTimes(2)
})

test('the difference shows whether something was added, and a different wish is a new addition', async () => {
  let cart = { num: 5 }
  // Set by sending, so the shop can be asked for the state before a request but not afterwards,
  // until the test resets it.
  let isCut = false
  const send = vi.fn(async (num: number) => {
    cart = { num: cart.num + num }
    isCut = true
    return lost
  })
  const once = addOnce(send, {
    ask: async () => (isCut ? { ...lost, data: cart } : { ...answered, data: cart }),
    isDone: (now, before, num) => now.num === before.num + num,
  })
  expect((await once(2)).code).toBeLessThan(0)
  isCut = false
  // The cart went from 5 to 7 with the first request. This call finds 7 = 5 + 2 and reports that
  // request as done, without sending.
  expect(await once(2)).toMatchObject({ code: 0, state: { num: 7 } })
  // Nothing is open any more, so this is a real second addition, from 7 to 9.
  expect((await once(2)).code).toBeLessThan(0)
  isCut = false
  await once(3)
  // The call with 3 finds the last 2 unanswered. Without `tell`, a different wish doesn't settle
  // it, so 3 is sent as well. The second of the three calls with 2 is missing here, as it only
  // confirmed the first.
  expect(send.mock.calls.map(([num]) => num)).toEqual([2, 2, 3])

  // The state before isn't known, so nothing is sent.
  beginLogin('somebody else')
  // The connection is still cut since the 3 was sent. The new login makes the open request
  // irrelevant, so this call begins with the question for the state before, and that fails.
  expect(await once(2)).toMatchObject({ lost: false })
  expect(send).toHaveBeenCalledTimes(3)
})

test('when an unanswered number turns out to have arrived, the user is told before a different one is added', async () => {
  let cart = 4
  let isCut = false
  const send = vi.fn(async (num: number) => {
    cart += num
    return isCut ? lost : answered
  })
  const once = addOnce(send, {
    // Even while the connection is cut, the question before the first request is answered, because
    // `addOnce` sends nothing without knowing the 4 in the cart.
    ask: async () => (isCut && send.mock.calls.length ? { ...lost, data: 0 } : { ...answered, data: cart }),
    isDone: (now, before, num) => now === before + num,
    tell: (now) => `there are ${now}`,
  })
  isCut = true
  expect((await once(2)).code).toBeLessThan(0)
  isCut = false
  // The cart has 6 = 4 + 2, so the earlier 2 has arrived. As the user now wants 3, the success is
  // turned into a refusal with the text from `tell`, and the 3 isn't sent.
  expect(await once(3)).toMatchObject({ code: -1, lost: false, message: 'there are 6' })
  expect(send).toHaveBeenCalledTimes(1)
  // The earlier request is settled by now, so the same wish goes through and makes 9 out of 6.
  expect(await once(3)).toEqual(answered)
  expect(cart).toBe(9)
})

test('a lost request for one thing isn’t forgotten after a request for another', async () => {
  const cart = { syrup: 1, pills: 1 }
  let isCut = true
  const addTo = onePer((name: keyof typeof cart) =>
    addOnce(
      async (num: number, before: number) => {
        cart[name] = before + num
        return isCut ? lost : answered
      },
      {
        // While the connection is cut, each thing can be asked about until its number has changed
        // from 1. So the state before is known, but not the outcome.
        ask: async () =>
          isCut && cart[name] !== 1 ? { ...lost, data: 0 } : { ...answered, data: cart[name] },
        isDone: (now, before, num) => now === before + num,
      },
    ),
  )
  expect(await addTo('syrup')(1)).toMatchObject({ lost: true })
  expect(await addTo('pills')(1)).toMatchObject({ lost: true })
  isCut = false
  // Finds 2 = 1 + 1 for the syrup, although a request for the pills was sent in between.
  expect(await addTo('syrup')(1)).toMatchObject({ code: 0 })
  expect(await addTo('pills')(1)).toMatchObject({ code: 0 })
  // With 2 of each, neither request was repeated; a second one would have made 3.
  expect(cart).toEqual({ syrup: 2, pills: 2 })
})

test('where the shop answers by its code alone, a refusal says what became of the request, and a lost answer nothing', async () => {
  const send = vi.fn(async () => lost)
  // A refusal, but one that was answered. For a registration whose own answer got lost, it serves
  // as the proof that the number is now registered.
  const taken = { ...answered, code: -1, message: '手机号已被注册' }
  const replies = [lost, taken]
  const register = sendOnce(send, {
    // `codeAsState` keeps the negative code of `lost`, so the outcome stays unknown. From `taken`
    // it makes the code 0 and the data -1, so that `isDone` gets to see the refusal.
    ask: async () => codeAsState(replies.shift() ?? taken),
    isDone: (code) => code === -1,
  })
  expect((await register()).message).toContain('暂时无法确认')
  // The open request is asked about first. The data -1 shows that it was done, so this call
  // succeeds without registering again.
  expect(await register()).toMatchObject({ code: 0, lost: false })
  expect(send).toHaveBeenCalledOnce()
})
