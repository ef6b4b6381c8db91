/*
 * Checks the limits of an amount, then plays a payout whose answer is lost. The shop's list, the
 * sending function and the clock are in the test's hands. A second screen, opened on the same
 * list, has to settle the doubt that the first one left, without sending again.
 */
import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import type { Reply } from '@/services/endpoint'
import { beginLogin, endLogin } from '@/services/session'
import { amountFault, usePayout } from './usePayout'

test.each([
  ['100', undefined],
  ['10', undefined],
  ['100.01', '提现金额超出可提现金额'],
  ['9.99', '提现金额小于最低提现金额'],
  ['0.00', '请输入提现金额'],
  ['', '请输入提现金额'],
  ['.', '请输入提现金额'],
])('withdrawing %s of 100, at least 10', (amount, fault) => {
  // The limits themselves pass: 10 and 100 are allowed, 9.99 and 100.01 aren't. '0.00', '' and '.'
  // give no amount of cents and stop at the first check.
  expect(amountFault(amount, { most: '100.00', least: 10 })).toBe(fault)
})

test('nothing can be withdrawn while the balance is unknown', () => {
  // An unknown balance counts as 0 cents, so 50 is already above it.
  expect(amountFault('50', { most: '', least: 1 })).toBe('提现金额超出可提现金额')
})

/** Opens a screen that applies for a payout. `listed` is what the shop has, by time. */
function openPayout(send: () => Promise<Reply>, listed: string[]) {
  let payout: ReturnType<typeof usePayout> | undefined
  const app = createApp({
    setup() {
      payout = usePayout({
        // A copy for each call, so a later push to `listed` can't change a list that was handed
        // out before.
        applied: async () => ({ data: [...listed] }),
        mark: (time) => time,
        prepare: () => send,
        records: '/',
        pause: 0,
      })
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => app.unmount())
  return payout
}

test('an application without an answer is looked for instead of sent again, even after a reload', async () => {
  vi.useFakeTimers()
  const member = JSON.stringify({ code: 0, data: { member_id: 7 } })
  vi.stubGlobal('fetch', async () => new Response(member))
  onTestFinished(() => {
    endLogin()
    localStorage.clear()
    notice.title = ''
    vi.useRealTimers()
  })
  beginLogin('token')
  const lost = {
    code: -Infinity,
    message: '网络异常',
    timestamp: 0,
    answered: false,
    lost: true,
    data: undefined,
  }
  // `lost` in this reply is what makes the hook search the list instead of reporting a failure.
  const send = vi.fn(async () => lost)
  // All of the same minute.
  const listed = ['10:15', '10:15']
  const payout = openPayout(send, listed)
  await vi.advanceTimersByTimeAsync(0)
  void payout?.apply()
  await vi.advanceTimersByTimeAsync(15_000)
  expect(notice.title).toBe('正在确认提现...')

  const again = openPayout(send, listed)
  await vi.advanceTimersByTimeAsync(0)
  void again?.apply()
  await vi.advanceTimersByTimeAsync(2000)
  expect(notice.title).toBe('正在确认提现...')
  // The count of '10:15' goes from 2 to 3, which shows that the application arrived. Looking for a
  // time that wasn't there before would find nothing.
  listed.push('10:15')
  await vi.advanceTimersByTimeAsync(1000)
  expect(notice.title).toBe('提现申请成功')
  expect(send).toHaveBeenCalledTimes(1)
})
