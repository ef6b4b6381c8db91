/*
 * Plays somebody who pays for another buyer's order on the detail screen, with the replies to each
 * request given by endpoint name. Each test taps the pay button, confirms the sum in the popup and
 * then reads which requests went out or what the screen still shows. The answers stay shared with
 * the opened screen, so a test can change what the shop says between two taps.
 */
import { expect, onTestFinished, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Detail from './detail.vue'

const order = {
  order_id: 31,
  order_no: 'DD31',
  order_status: 0,
  order_status_name: '待付款',
  pay_money: '100.00',
  settle_type: { is_pay: 1 },
}

function open(more: object) {
  beginLogin('token')
  // The window outlives a test, so this object is deleted again when the test ends, together with
  // what the login left in localStorage.
  Object.assign(window, { appShell: { versionCode: 100, wechatCode: () => Promise.resolve('code') } })
  onTestFinished(() => {
    Reflect.deleteProperty(window, 'appShell')
    localStorage.clear()
  })
  // The entries of `more` come last, so a test can replace one of these replies as well as add its
  // own.
  const answers = {
    'order/agentDetail': order,
    'member/info': { member_id: 7 },
    'pay/type': { pay_type: 'wechatpay' },
    'pay/getBalanceConfig': { balance_show: 0 },
    'pay/info': { order_id: 31, pay_money: '100.00', pay_status: 0 },
    authcodetoopenid: { openid: 'o1' },
    ...more,
  }
  const address = '/tosubcontract/generation/detail/detail?order_id=31'
  return { ...openScreen(withPopups(Detail), address, answers), answers }
}

test('somebody else pays the whole sum of an order', async () => {
  const { tap, shows, sentTo } = open({ 'order/agentPay': { code: 0, data: 'F31' } })
  await tap('立即支付')
  await shows('支付金额100.00元')
  await tap('确认支付')
  // The openid comes from the authcodetoopenid reply, and useAgentPay turns the numeric order_id
  // 31 into a string.
  await expect.poll(() => sentTo('order/agentPay')).toMatchObject([{ order_ids: '31', openid: 'o1' }])
  // The data of the agentPay reply, F31, is the trade number that gets paid.
  await expect.poll(() => sentTo('pay/pay')).toMatchObject([{ out_trade_no: 'F31' }])
})

test('somebody else can’t pay an order that was closed meanwhile', async () => {
  const { tap, shows, answers, sentTo, text } = open({
    'order/agentPay': { code: -1, message: '订单已关闭' },
  })
  await tap('立即支付')
  await shows('支付金额100.00元')
  // The order closes while the popup is already open, so the screen can learn of it only by asking
  // for the detail again, as useAgentPay does with loadAnew after the payment attempt.
  answers['order/agentDetail'] = { ...order, order_status: -1, order_status_name: '已关闭' }
  await tap('确认支付')
  await expect.poll(() => notice.title).toBe('订单已关闭')
  // A refused agentPay yields no trade number, so no payment may start.
  expect(sentTo('pay/pay')).toEqual([])
  await shows('已关闭')
  await expect.poll(text).not.toContain('立即支付')
})

test('somebody else reads why an order can no longer be paid', async () => {
  const { tap, shows, answers, text } = open({ 'order/agentPay': { code: -1, message: '无法代付' } })
  await tap('立即支付')
  await shows('支付金额100.00元')
  // Object.assign gets round the inferred type of this entry, which has the fields of an order and
  // not those of a refusal.
  Object.assign(answers, { 'order/agentDetail': { code: -1, message: '订单已被收回' } })
  await tap('确认支付')
  await shows('订单已被收回')
  expect(text()).not.toContain('立即支付')
})
