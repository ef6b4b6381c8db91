/*
 * Checks that a screen which sends its user elsewhere first says why and stays long enough for
 * that to be read. Each test opens a screen with prepared answers, waits for the notice, then
 * moves the faked timeouts forward in two steps: after the first the screen must still be on top,
 * after the second the next one must have replaced it. The notice is shared state, so it is
 * emptied before each test.
 */
import type { Component } from 'vue'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import Detail from '@/screens/copyPage/order/detail/detail.vue'
import Payment from '@/screens/copyPage/order/payment/payment.vue'
import Pay from '@/screens/otherpages/pay/index/index.vue'
import Verification from '@/screens/otherpages/verification/index/index.vue'
import { openScreen } from '@tests/openScreen'
import Evaluate from './evaluate/evaluate.vue'
import Logistics from './logistics/logistics.vue'
import Refund from './refund/refund.vue'
import RefundDetail from './refund_detail/refund_detail.vue'

const orders = '/pages/order/list/list'
const home = '/pages/index/index/index'
const refusal = { code: -1, message: '订单已关闭' }

beforeEach(() => {
  // Only these two functions are faked, so Date and setInterval stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // The first two rows expect the same words, so a title left over from one would satisfy the next
  // before its screen had answered.
  notice.title = ''
  onTestFinished(() => {
    vi.useRealTimers()
    localStorage.clear()
    sessionStorage.clear()
  })
})

test.each<[string, Component, answers: Record<string, object>, reason: string, path: string]>([
  ['the details of an order', Detail, { 'order/detail': refusal }, '未获取到订单信息！', orders],
  ['the parcels of an order', Logistics, { 'order/package': refusal }, '未获取到订单信息！', orders],
  ['an evaluation', Evaluate, { 'order/evluateinfo': refusal }, '未获取到订单数据', orders],
  ['a refund', RefundDetail, { 'orderrefund/detail': refusal }, '未获取到该订单项退款信息', orders],
  ['the form for a refund', Refund, { 'orderrefund/refundData': refusal }, refusal.message, orders],
  ['a checkout', Payment, {}, '未获取到创建订单所需数据！', home],
  ['a payment', Pay, { 'pay/info': { code: 0, data: null } }, '未获取到支付信息！', home],
  [
    'the codes to redeem',
    Verification,
    { 'verify/checkisverifier': { code: 0, data: 0 } },
    '非核销员无此权限',
    '/pages/member/index/index',
  ],
])('a user who is led away from %s has time to read why', async (_, screen, answers, reason, path) => {
  // Each screen is opened under this one address, whatever its own would be. The query holds the
  // parameters for all rows together, and a single comparison shows whether the user is still
  // there.
  const address = '/copyPage/order/detail/detail'
  openScreen(screen, `${address}?order_id=31&order_goods_id=2&code=L1`, answers)
  await expect.poll(() => notice.title).toBe(reason)
  await vi.advanceTimersByTimeAsync(900)
  expect(topScreen.value.path).toBe(address)
  // The move must come later than 900 ms after the notice and by 2900 ms at the latest.
  await vi.advanceTimersByTimeAsync(2000)
  expect(topScreen.value.path).toBe(path)
})

test('a customer who has evaluated an order has time to read that it was sent', async () => {
  const address = '/otherpages/order/evaluate/evaluate'
  const { tap } = openScreen(Evaluate, `${address}?order_id=31`, {
    'order/evluateinfo': { evaluate_status: 0, list: [{ order_goods_id: 1, sku_name: '口罩' }] },
    'goodsevaluate/config': { evaluate_status: 1 },
    'goodsevaluate/add': { code: 0, data: {} },
  })
  await tap('提交')
  await expect.poll(() => notice.title).toBe('评价成功')
  await vi.advanceTimersByTimeAsync(900)
  expect(topScreen.value.path).toBe(address)
  // Here the limit is 1900 ms in all.
  await vi.advanceTimersByTimeAsync(1000)
  expect(topScreen.value.path).toBe(orders)
})
