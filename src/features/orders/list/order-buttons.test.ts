/*
 * Mounts the buttons below an order in a list and checks the text that a customer sees: the
 * countdown, the actions, or a notice in their place. Orders pass through `readAs` and `withEnd`
 * first, because the countdown needs the end that `withEnd` works out.
 */
import { h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { handOver, orderName, recordOutcome } from '@/features/payment/paymentsUnderWay'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import { noOrder } from '../contract'
import { withEnd } from '../orderRules'
import OrderButtons from './order-buttons.vue'

const action = [
  { action: 'orderClose', title: '关闭订单' },
  { action: 'daiOrderPay', title: '代支付' },
  { action: 'orderPay', title: '支付' },
  { action: 'trace', title: '查看物流' },
]

// 500 seconds are 8:20, and the pattern leaves the last digits open because the clock runs on
// during the test.
test.each([
  ['unpaid', { order_status: 0 }, {}, /^剩余时间：00:0\d:\d\d关闭订单代支付支付查看物流$/],
  ['paid', { order_status: 1 }, {}, /^关闭订单代支付支付查看物流$/],
  ['being closed', { order_status: 0 }, { closing: true }, /^订单正在处理中\.\.\.$/],
  ['just paid on this phone', { order_status: 0, order_id: 8 }, {}, /^支付确认中，请勿重复支付查看物流$/],
])('what can be done with an order that is %s', (_, fields, props, text) => {
  beginLogin('of a customer')
  const now = Math.floor(Date.now() / 1000)
  const order = withEnd(readAs({ order_id: 7, create_time: now, ...fields, action }, noOrder), now, 500)
  // The payment covers order 8 alone. The other cases use order 7 and keep their pay buttons,
  // though a paid attempt is on record.
  handOver('T8', [orderName({ order_id: 8, out_trade_no: '' })])
  recordOutcome('T8', { state: 'paid' })
  const page = mount(OrderButtons, { order, buttons: action, ...props })
  expect(page.textContent.replace(/\s+/g, '')).toMatch(text)
  endLogin()
  localStorage.clear()
})

test.each([
  ['that is settled outside the app', action.slice(0, 1), /^剩余时间：00:0\d:\d\d关闭订单$/],
  ['with which nothing can be done', [], /^$/],
])('an unpaid order %s', (_, buttons, text) => {
  const now = Math.floor(Date.now() / 1000)
  const order = withEnd(readAs({ order_status: 0, create_time: now, action: buttons }, noOrder), now, 500)
  expect(mount(OrderButtons, { order, buttons }).textContent.replace(/\s+/g, '')).toMatch(text)
})

test('the buttons below an order follow its changes', async () => {
  const orderOf = (order_status: number, buttons: typeof action) =>
    withEnd(readAs({ order_id: 7, order_status, action: buttons }, noOrder), 0)
  const order = ref(orderOf(0, action.slice(0, 3)))
  // The render function reads `order.value`, so a new order reaches the mounted buttons as new
  // props instead of a new mount.
  const page = mount({ render: () => h(OrderButtons, { order: order.value, buttons: order.value.action }) })
  const shown = () => [...page.querySelectorAll('button')].map(({ textContent }) => textContent.trim())
  expect(shown()).toEqual(['关闭订单', '代支付', '支付'])
  order.value = orderOf(3, action.slice(3))
  // Vue updates the page after the current code, so the old buttons are still there until this
  // tick is over.
  await nextTick()
  expect(shown()).toEqual(['查看物流'])
})
