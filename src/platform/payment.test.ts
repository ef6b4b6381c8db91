/*
 * Pins down how a provider's words are sorted into payment states. A stubbed `paymentService`
 * rejects with each text, and the state that comes back is compared. Wherever the money may have
 * been taken, the expected state is 'unknown' rather than 'failed'.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { launchMiniProgram, requestPayment } from './payment'

afterEach(() => vi.unstubAllGlobals())

// Cancelling is tested before anything else. "requestPayment:fail -100" has no letters left once
// its prefix is cut off, so it proves nothing and counts as unknown.
test.each([
  ['wxpay', 'requestPayment:fail cancel', 'cancelled'],
  ['alipay', '6001 用户中途取消支付操作', 'cancelled'],
  ['wxpay', 'requestPayment:fail [payment微信:-2]User canceled', 'cancelled'],
  ['alipay', '操作已经取消', 'cancelled'],
  ['alipay', '银行卡余额不足', 'failed'],
  ['alipay', '系统异常', 'unknown'],
  ['wxpay', 'requestPayment:fail SYSTEMERROR', 'unknown'],
  ['alipay', '交易已成功', 'unknown'],
  ['alipay', '正在处理中，支付结果未知（有可能已经支付成功）', 'unknown'],
  ['alipay', '网络连接出错', 'unknown'],
  ['alipay', '该订单已支付', 'unknown'],
  ['wxpay', '订单已被支付', 'unknown'],
  ['wxpay', 'requestPayment:fail -100', 'unknown'],
  ['wxpay', undefined, 'unknown'],
] as const)('when %s says %j, the payment is %s', async (provider, words, state) => {
  // Without words, the promise rejects with undefined itself, not with an Error.
  vi.stubGlobal('paymentService', { pay: () => Promise.reject(words && new Error(words)) })
  expect((await requestPayment(provider, '')).state).toBe(state)
})

test.each([
  ['opens', 'launched', () => Promise.resolve()],
  ['can’t be opened', 'failed', () => Promise.reject(new Error('launchMiniProgram:fail 未安装微信'))],
])('when the mini program for a payment %s, the payment is %s', async (_, state, launch) => {
  vi.stubGlobal('paymentService', { launchMiniProgram: launch })
  const program = { id: 'wx1', path: '/pay', extraData: {} }
  expect((await launchMiniProgram(program)).state).toBe(state)
})
