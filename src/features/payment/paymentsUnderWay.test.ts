/*
 * Drives payments through tries, outcomes and passing time, and checks which state they reach and
 * which trade number the next try gets. A test hands a payment over or keeps its number, records
 * what the provider said, and then reads the state by trade number or by subject. The shop is a
 * stubbed `fetch` that reads the variables below at each request, so a test changes the shop's
 * answer by assigning to them. The clock is fake: time passes only where a test moves it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { modals, notice } from '@/platform/dialogs/dialogs'
import type { PaymentOutcome } from '@/platform/payment'
import { topScreen } from '@/platform/screens'
import { beginLogin, endLogin } from '@/services/session'
import { askToClose } from './paymentQuestions'
import {
  endPayment,
  findPayments,
  handOver,
  isBeingConfirmed,
  isInDoubt,
  keepNumber,
  orderName,
  recordOutcome,
  stateOf,
  wasPaid,
} from './paymentsUnderWay'
import { findUnreadPayment, showResultLater } from './payResult'
import { canPayAgain, lastNumberFor, tradeNumberFor } from './tradeNumber'

/**
 * Tests keep the id and vary the number, because an order's own trade number may differ between
 * two looks at it.
 */
const nameOf = (order_id: number, out_trade_no: string) => orderName({ order_id, out_trade_no })

const hour = 3_600_000

let pay_status = 0
let isShown = true
let refusal = ''
/**
 * `beforeEach` doesn't reset this one. The test that changes it ends with member 7 again.
 */
let member_id = 7

beforeEach(() => {
  vi.useFakeTimers()
  pay_status = 0
  isShown = true
  refusal = '支付单据不存在'
  // Stubbed anew before each test, which also replaces a `fetch` that a single test has put in its
  // place.
  vi.stubGlobal('fetch', (address: string) => {
    // The status request is refused in every test, so the shop can report a payment as paid only
    // through `/api/pay/info`.
    const isRefused = address.includes('/api/pay/status') || (!isShown && address.includes('/api/pay/info'))
    const answer = isRefused
      ? { code: -1, message: refusal }
      : { code: 0, data: { member_id, pay_status, pay_money: '50.00' } }
    // A response's body can be read only once, so each request needs a new one.
    return Promise.resolve(new Response(JSON.stringify(answer)))
  })
  beginLogin('of a customer')
})
afterEach(() => {
  endLogin()
  localStorage.clear()
  vi.useRealTimers()
})

test('a payment that the shop no longer shows counts as closed, unless the shop is only busy or the provider has confirmed it', async () => {
  handOver('doubtful', ['A'])
  handOver('confirmed', ['B'])
  recordOutcome('confirmed', { state: 'paid' })
  const statesLater = async () => {
    await vi.advanceTimersByTimeAsync(600_000)
    return [stateOf('doubtful'), stateOf('confirmed')]
  }
  expect(await statesLater()).toEqual(['in doubt', 'being confirmed'])
  isShown = false
  // Both refusals have the code -1, so only the message tells a busy shop from a payment that is
  // gone.
  refusal = '系统繁忙'
  expect(await statesLater()).toEqual(['in doubt', 'being confirmed'])
  refusal = '支付单据不存在'
  expect(await statesLater()).toEqual(['ended', 'being confirmed'])
  isShown = true
  pay_status = 2
  await vi.advanceTimersByTimeAsync(120_000)
  expect([isBeingConfirmed('B'), wasPaid('B')]).toEqual([false, true])
})

test('after a payment in the provider’s app, the shop is asked again until it has heard of it', async () => {
  const visibility = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  handOver('T', ['recharge'])
  recordOutcome('T', { state: 'launched' })
  await vi.advanceTimersByTimeAsync(60_000)
  // The shop still says "unpaid" for the first 3 seconds after the return. A single question at
  // that moment would miss the payment, so a later one has to find it.
  visibility.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.advanceTimersByTimeAsync(3000)
  pay_status = 2
  await vi.advanceTimersByTimeAsync(3000)
  expect(wasPaid('T')).toBe(true)
})

test('a member sees the unread result of a payment before the next one for the same, but not a day later', async () => {
  showResultLater('T', topScreen.value, ['recharge/1/'])
  // The payment counts as paid from here on, so the first `undefined` below can only come from the
  // different subject.
  pay_status = 2
  expect(await findUnreadPayment(['recharge/2/'])).toBe(undefined)
  expect(await findUnreadPayment(['recharge/1/'])).toBe('T')
  vi.setSystemTime(Date.now() + 24 * hour)
  expect(await findUnreadPayment(['recharge/1/'])).toBe(undefined)
})

test('the user reads a message when there is no trade number', async () => {
  expect(await tradeNumberFor(['recharge'], 50, async () => '')).toBe('')
  expect(notice.title).toBe('未获取到支付信息，请重试')
})

test('a trade number that the shop no longer knows is replaced', async () => {
  keepNumber('old', ['recharge'])
  vi.stubGlobal('fetch', async () => new Response('{"code":-1,"message":"支付单据不存在"}'))
  expect(await tradeNumberFor(['recharge'], 50, async () => 'new')).toBe('new')
})

// `mayBe` tells whether the old payment is still in doubt once its number has been replaced: an
// unknown outcome leaves the doubt, a failed one removes it.
test.each([
  [{ state: 'unknown', reason: '商户订单号重复' } as const, true],
  [{ state: 'failed', reason: '订单已过期' } as const, false],
  [{ state: 'failed', reason: '交易买家不匹配' } as const, false],
])('only a trade number that the provider refuses is replaced: %j', async (outcome, mayBe) => {
  const next = () => tradeNumberFor(['recharge'], 50, async () => 'new')
  handOver('old', ['recharge'], 'alipay')
  recordOutcome('old', { state: 'cancelled' }, 'alipay')
  expect(await next()).toBe('old')
  handOver('old', ['recharge'], 'alipay')
  recordOutcome('old', outcome, 'alipay')
  expect(await next()).toBe('new')
  expect(isInDoubt(['recharge'], { tradeNo: 'new', type: 'alipay' })).toBe(mayBe)
  handOver('new', ['recharge'], 'alipay')
  // Paying under the new number settles the subject, so the doubt about `old` ends as well.
  endPayment('new', true)
  expect(isInDoubt(['recharge'])).toBe(false)
})

const cancelled: PaymentOutcome = { state: 'cancelled' }
const unclear: PaymentOutcome = { state: 'unknown', reason: 'requestPayment:fail -1' }
const refused: PaymentOutcome = { state: 'failed', reason: '订单支付失败' }
// Each row lists the outcomes of successive tries under `old`, then the number for the next try.
// After one unclear try, a second one like it gives `old` up, while a network error or "already
// paid" keeps it. "Paid or closed" gives it up, since it doesn't say which.
test.each<[tries: PaymentOutcome[], next: string]>([
  [[cancelled, refused], 'new'],
  [[cancelled, cancelled], 'old'],
  [[cancelled, { state: 'failed', reason: '支付通道繁忙' }], 'old'],
  [[cancelled, refused, refused], 'new'],
  [[cancelled, unclear], 'old'],
  [[unclear, unclear], 'new'],
  [[unclear, { state: 'unknown', reason: '网络连接出错' }], 'old'],
  [[unclear, { state: 'unknown', reason: '该订单已支付' }], 'old'],
  [[unclear, { state: 'unknown', reason: '订单已支付或已关闭' }], 'new'],
  [[{ state: 'launched' }, { state: 'launched' }], 'new'],
])(
  'after several tries, a trade number is only used again if it still protects from paying twice: %j',
  async (tries, next) => {
    for (const outcome of tries) {
      handOver('old', ['recharge'], 'wechatpay')
      recordOutcome('old', outcome, 'wechatpay')
    }
    // A number passed as `begun` is kept in every row, even where the next line expects a new one.
    expect(await tradeNumberFor([], 50, async () => 'new', { begun: 'old' })).toBe('old')
    expect(await tradeNumberFor(['recharge'], 50, async () => 'new')).toBe(next)
  },
)

// After a cancelled try the number is still used 6 minutes later but not 12; after an unclear one,
// 11 hours later but not 13.
test.each([
  [cancelled, hour / 10, '50.00', 'old'],
  [cancelled, hour / 5, '50.00', 'new'],
  [unclear, 11 * hour, '50.00', 'old'],
  [unclear, 13 * hour, '50.00', 'new'],
  [unclear, 0, '60.00', 'new'],
])(
  'a trade number is used again only soon, and for the same sum: %j, %i, %s',
  async (outcome, time, money, next) => {
    handOver('old', ['recharge'], 'alipay', money)
    recordOutcome('old', outcome, 'alipay')
    vi.setSystemTime(Date.now() + time)
    // Unlike the choice of a number below, this depends on the sum alone: it is still true after
    // 13 hours.
    expect(canPayAgain('old', '50.00')).toBe(money === '50.00')
    expect(await tradeNumberFor(['recharge'], 50, async () => 'new')).toBe(next)
  },
)

test.each([false, true])(
  'while the user is asked whether to close a booking, it gets paid: %s',
  async (isPaid) => {
    // The same goods were booked twice.
    handOver('first', ['presale/1/2/3'])
    endPayment('first', true)
    handOver('second', ['presale/1/2/3'])
    // Not awaited yet: the question has to stay open while the payment arrives. `askToClose` has
    // noted the payments in doubt before asking, so `first`, already paid, doesn't turn the answer
    // into "no".
    const answer = askToClose(['presale/1/2/3'], '')
    if (isPaid) recordOutcome('second', { state: 'paid' })
    modals[0]?.answer(true)
    expect(await answer).toBe(!isPaid)
  },
)

test('a payment for several orders is in doubt until all are paid, and can’t be tried again once one is paid', () => {
  const [one, other] = [nameOf(1, 'common'), nameOf(2, 'common')]
  handOver('alone', [one])
  // Without this step, both payments would begin at the same moment of the fake clock.
  vi.advanceTimersByTime(1)
  handOver('common', [one, other])
  expect(canPayAgain('common')).toBe(true)
  endPayment('alone', true)
  // Trying `common` again would pay for the first order twice, yet the second order stays in doubt
  // because `common` may still have been paid.
  expect([wasPaid(one), wasPaid(other), isInDoubt([other]), canPayAgain('common')]).toEqual([
    true,
    false,
    true,
    false,
  ])
  handOver('rest', [other])
  endPayment('rest', true)
  // `common` was never paid itself. It counts as paid because each of its orders is.
  expect([wasPaid('common'), isInDoubt([other])]).toEqual([true, false])
})

test('a kept trade number is used again only until its order has a different one', () => {
  keepNumber('first', [nameOf(1, 'own')])
  expect([lastNumberFor([nameOf(1, 'own')]), lastNumberFor([nameOf(1, 'other')])]).toEqual([
    'first',
    undefined,
  ])
  keepNumber('of a list without numbers', [nameOf(2, '')])
  vi.advanceTimersByTime(1)
  // This later number covers order 2 only together with order 3, so it doesn't fit order 2 alone,
  // and the earlier number isn't brought back either.
  keepNumber('common', [nameOf(2, ''), nameOf(3, '')])
  expect(lastNumberFor([nameOf(2, '')])).toBe(undefined)
})

test('the last trade number of an order is found after its payment has changed that of the order', () => {
  keepNumber('T', [nameOf(1, 'before')])
  // The order may still show its number from before or already the payment's `T`; `other` is
  // neither, so nothing is found.
  expect(['before', 'T', '', 'other'].map((now) => lastNumberFor([nameOf(1, now)]))).toEqual([
    'T',
    'T',
    'T',
    undefined,
  ])
})

test('a new try doesn’t replace a trade number that is paid by now', async () => {
  const next = () => tradeNumberFor(['recharge'], 50, async () => 'new')
  keepNumber('old', ['recharge'])
  pay_status = 2
  // With the old number, `payTrade` finds the payment paid and shows its result instead of
  // starting another.
  expect(await next()).toBe('old')
})

test('a payment that the shop never hears of is forgotten after a month', async () => {
  handOver('unheard', ['membercard'])
  recordOutcome('unheard', { state: 'paid' })
  expect(isBeingConfirmed('membercard')).toBe(true)
  vi.setSystemTime(Date.now() + 31 * 24 * 3600 * 1000)
  await findPayments()
  expect(isBeingConfirmed('membercard')).toBe(false)
})

test('the next day, a user who buys the same again isn’t asked about the last payment, but an order is still in doubt', () => {
  handOver('recharge', ['recharge'])
  handOver('order', [nameOf(1, 'order')])
  vi.setSystemTime(Date.now() + 13 * hour)
  const next = { tradeNo: 'new', type: '' }
  // A recharge can be bought any number of times, but an order is to be paid once, so its doubt
  // outlasts the 13 hours.
  expect([isInDoubt(['recharge'], next), isInDoubt([nameOf(1, '')], next)]).toEqual([false, true])
})

test('a payment is hidden from other users of the phone, and is there again when its member logs in', async () => {
  handOver('of member 7', ['membercard'])
  recordOutcome('of member 7', { state: 'paid' })
  await findPayments()
  /** Whether this member sees the payment after a new login. */
  const seenBy = async (id: number) => {
    // Set before the new login, so that the shop's answers after it name this member.
    member_id = id
    await vi.advanceTimersByTimeAsync(1)
    endLogin()
    beginLogin('new')
    await findPayments()
    return isBeingConfirmed('membercard')
  }
  expect(await seenBy(8)).toBe(false)
  // Member 7 comes after member 8 to show that the payment was only hidden, not deleted.
  expect(await seenBy(7)).toBe(true)
})

test('a payment that one provider may have taken is in doubt at a second one, even after the second is cancelled', () => {
  handOver('X', [], 'wechatpaytwo')
  recordOutcome('X', { state: 'launched' }, 'wechatpaytwo')
  const isDoubtful = (type: string) => isInDoubt(['X'], { tradeNo: 'X', type })
  // The same number at the same provider raises no question, but a second provider can't know that
  // the first may have the money.
  expect([isDoubtful('wechatpaytwo'), isDoubtful('alipay')]).toEqual([false, true])
  handOver('X', [], 'alipay')
  recordOutcome('X', { state: 'cancelled' }, 'alipay')
  expect(isInDoubt(['X'])).toBe(true)
  recordOutcome('X', { state: 'paid' }, 'wechatpaytwo')
  handOver('X', [], 'alipay')
  // A further try must not wipe out that the first provider has confirmed the payment.
  expect(isBeingConfirmed('X')).toBe(true)
})
