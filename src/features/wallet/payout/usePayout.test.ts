import { createApp } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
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

test('an application that got lost doesn’t count for the next user', async () => {
  const lost = { code: -1, message: '', timestamp: 0, lost: true, data: undefined }
  const send = vi.fn(async () => lost)
  const applied = vi.fn(async (): Promise<{ message: string; sums?: string[] }> => ({ message: '' }))
  let payout: ReturnType<typeof usePayout> | undefined
  const app = createApp({
    setup() {
      payout = usePayout({ applied, prepare: () => send, next: '/' })
      return () => undefined
    },
  })
  app.mount(document.createElement('div'))
  onTestFinished(() => {
    app.unmount()
    endLogin()
  })

  beginLogin('first')
  applied.mockResolvedValueOnce({ message: '', sums: ['10.00'] })
  await payout?.apply()
  await payout?.apply()
  expect(send).toHaveBeenCalledTimes(1)

  beginLogin('second')
  applied.mockResolvedValue({ message: '', sums: ['500.00'] })
  await payout?.apply()
  expect(send).toHaveBeenCalledTimes(2)
})
