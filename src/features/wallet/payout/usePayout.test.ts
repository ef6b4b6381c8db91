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
  expect(amountFault(amount, { most: '100.00', least: 10 })).toBe(fault)
})

test('nothing can be withdrawn while the balance is unknown', () => {
  expect(amountFault('50', { most: '', least: 1 })).toBe('提现金额超出可提现金额')
})

const lost = { code: -1, message: '', timestamp: 0, lost: true, data: undefined }

/** Opens a screen that applies for a payout. `sums` is what the shop says was applied for. */
function openPayout(send: () => Promise<Reply>, sums: { now: string }) {
  let payout: ReturnType<typeof usePayout> | undefined
  const app = createApp({
    setup() {
      payout = usePayout({
        applied: async () => ({ message: '', sums: [sums.now] }),
        prepare: () => send,
        next: '/',
        pause: 0,
      })
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => {
    app.unmount()
    endLogin()
    notice.title = ''
  })
  return payout
}

test('an application that got lost doesn’t count for the next user', async () => {
  const send = vi.fn(async () => lost)
  const sums = { now: '10.00' }
  beginLogin('first')
  const payout = openPayout(send, sums)
  await payout?.apply()
  await payout?.apply()
  expect(send).toHaveBeenCalledTimes(2)

  beginLogin('second')
  sums.now = '500.00'
  await payout?.apply()
  expect(send).toHaveBeenCalledTimes(3)
})

test('an application that was sent before a reload is found', async () => {
  const sums = { now: '10.00' }
  beginLogin('first')
  void openPayout(() => new Promise(() => undefined), sums)?.apply()
  await vi.waitFor(() => expect(notice.title).toBe('提现中'))
  await new Promise((resolve) => setTimeout(resolve))

  const send = vi.fn(async () => lost)
  const again = openPayout(send, sums)
  sums.now = '60.00'
  await again?.apply()
  expect(send).not.toHaveBeenCalled()
  expect(notice.title).toBe('提现申请成功')
})
