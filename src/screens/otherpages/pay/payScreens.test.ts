/*
 * Follows a payment through the screens that start it, hand it to an outside page and show its
 * result. What a screen shows depends on two sources: the shop's answers, prepared for each test,
 * and what this phone has recorded through handOver, recordOutcome and endPayment. Those records
 * have to be made before the screen opens, unless a test is about a change while it is open. They
 * outlast a single screen, so tests use codes of their own and mostly end their payment when they
 * finish.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { endPayment, handOver, recordOutcome } from '@/features/payment/paymentsUnderWay'
import { paySource, type PaySource } from '@/features/payment/paySource'
import { modals, notice } from '@/platform/dialogs/dialogs'
import { push, topScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { appState } from '@/services/appState'
import { nameMember, renewToken } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Index from './index/index.vue'
import Result from './result/result.vue'
import WxPay from './wx_pay/wx_pay.vue'

/**
 * An unpaid payment for order 131, from which the tests override single fields; pay_status 2 makes
 * it paid.
 */
const due = { pay_money: '88.00', pay_body: '药品订单', pay_status: 0, order_type: 2, order_id: 131 }

// The member named here has the same number as the member/info answers below. Without a stored
// source, a payment counts as one for an ordinary order, the '' of the table further down.
beforeEach(() => {
  renewToken('token')
  nameMember(7)
  paySource.remove()
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

/** Opens the result of a payment that the shop describes like this. */
const openResult = (code: string, info: object, order_status = 0) =>
  openScreen(withPopups(Result), `/otherpages/pay/result/result?code=${code}`, {
    'pay/info': { ...due, out_trade_no: code, ...info },
    'pay/status': { pay_status: 0 },
    'member/info': { member_id: 7 },
    'pay/type': { pay_type: 'wechatpay' },
    'pay/getBalanceConfig': { balance_show: 0 },
    'order/detail': { order_id: 131, order_status },
    'pay/pay': { data: 'signed' },
    'memberconsume/api/config/info': { is_use: 1, value: { point_num: 88 } },
  })

/**
 * Shared by the two rows in which nobody knows the outcome; they differ in what the user may do
 * next.
 */
const unknown = '支付结果待确认 商家尚未收到付款。如已付款，请稍候，结果将自动显示'

// The shop's answer alone doesn't settle the text. A4 and A5 both have pay_status 1, but A4 was
// recorded as cancelled on this phone and reads as failed, while A5 was handed over without an
// outcome and stays in doubt. A6 was never handed over here, so it offers no second attempt. A2 is
// still at pay_status 0, yet an amount of 0.00 counts as paid.
test.each<[string, string, () => void, object, string]>([
  ['paid', 'A1', () => undefined, { pay_status: 2 }, '支付成功 ￥88.00 查看订单 回到首页'],
  ['paid by the balance', 'A2', () => undefined, { pay_money: '0.00' }, '支付成功 查看订单 回到首页'],
  [
    'paid, which the shop doesn’t know yet',
    'A3',
    () => {
      handOver('A3')
      recordOutcome('A3', { state: 'paid' })
    },
    {},
    '支付确认中 正在等待商家确认，结果将自动显示，请勿重复支付 查看订单',
  ],
  [
    'cancelled',
    'A4',
    () => {
      handOver('A4')
      recordOutcome('A4', { state: 'cancelled' })
    },
    { pay_status: 1 },
    '支付失败 查看订单 回到首页',
  ],
  [
    'in doubt',
    'A5',
    () => handOver('A5'),
    { pay_status: 1 },
    `${unknown}；如未付款，可重新支付 重新支付 刷新结果 查看订单`,
  ],
  ['begun on another phone', 'A6', () => undefined, {}, `${unknown} 刷新结果 查看订单`],
])('the result of a payment that was %s', async (_, code, begin, info, text) => {
  // Has to come before the screen opens, which then finds the payment already recorded.
  begin()
  const { addonIsExit } = appState
  // Switches the reward add-on on for this test; the object before it is put back at the end,
  // since appState is shared.
  appState.addonIsExit = { memberconsume: 1 }
  onTestFinished(() => {
    appState.addonIsExit = addonIsExit
    endPayment(code, false)
  })
  const { page, shows } = openResult(code, info)
  await shows(text)
  const isPaid = text.startsWith('支付成功')
  // Only what is paid brings a reward.
  if (isPaid) await shows('恭喜获得以下奖励 积分88')
  // The reward is found by its class and need not be an image. Without a src it is listed under
  // its class name, while a picture is listed under its file name, so one array checks both and
  // their order.
  const parts = page.querySelectorAll<HTMLImageElement>('img.pay-result__picture, .pay-reward')
  const pictures = [...parts].map(({ src, className }) => src?.split('/').at(-1) ?? className)
  expect(pictures).toEqual(
    isPaid ? ['pay_success.png', 'pay-reward'] : text.startsWith('支付失败') ? ['pay_fail.png'] : [],
  )
})

test.each([
  ['in the same way', 'wechatpay', false],
  ['in another way, after a warning', 'alipay', true],
])('a payment in doubt can be made again with the same number: %s', async (_, type, warns) => {
  const code = `A7${type}`
  // Resolves without telling any outcome, so the screen can't claim success and must end at 支付确认中.
  const pay = vi.fn(() => Promise.resolve())
  window.paymentService = { pay }
  onTestFinished(() => {
    delete window.paymentService
    endPayment(code, false)
  })
  // The type is the way the first attempt was made. The shop offers wechatpay now, so the row with
  // alipay changes the way and has to be warned that the first attempt may still have gone
  // through.
  handOver(code, ['order-131'], type)
  paySource.set('presale')
  const { tap, shows, sentTo } = openResult(code, {})
  await tap('重新支付')
  await shows('支付金额88.00元')
  await tap('确认支付')
  if (warns) {
    const question = await nextQuestion()
    expect(question.content).toContain('如已付款，请勿重复支付')
    question.answer(true)
  }
  // The arrays must have the same length, so this also proves that exactly one request was sent,
  // under the old number.
  await expect.poll(() => sentTo('pay/pay')).toMatchObject([{ out_trade_no: code, pay_type: 'wechatpay' }])
  await expect.poll(() => pay.mock.calls).toEqual([['wxpay', 'signed']])
  await shows('支付确认中')
  // Paying again must not lose where the payment came from, as the result screen picks its next
  // step by it.
  expect(paySource.get()).toBe('presale')
})

test.each([
  ['paid', 1],
  ['closed', -1],
])('an order that was %s elsewhere can’t be paid again from an old result', async (_, order_status) => {
  const code = `A8${order_status}`
  onTestFinished(() => endPayment(code, false))
  // Handed over without an outcome, so the result still offers to pay again; the order's status is
  // what has to stop it.
  handOver(code, ['order-131'])
  const { tap, shows, sentTo } = openResult(code, {}, order_status)
  await tap('重新支付')
  await shows('支付金额88.00元')
  await tap('确认支付')
  await expect.poll(() => notice.title).toBe('订单有变化，请查看订单')
  // The refusal must come before the shop is asked to start a payment.
  expect(sentTo('pay/pay')).toEqual([])
})

// An order number leads to that order, and 0 to a list: of recharges if the source says so,
// otherwise of orders. An exchange of points goes by the payment's own number instead. The number
// 131 becomes text in the query, and an expected query of {} accepts whatever is there.
test.each<[PaySource, object, string, string, object]>([
  ['', {}, '查看订单', '/copyPage/order/detail_pickup/detail_pickup', { order_id: '131' }],
  ['', { order_id: 0 }, '查看订单', '/pages/order/list/list', {}],
  ['recharge', { order_id: 0 }, '充值记录', '/otherpages/recharge/order_list/order_list', {}],
  ['pointexchange', {}, '查看订单', '/copyPage/order/detail_point/detail_point', { out_trade_no: 'B1' }],
])('a payment for "%s" with %o leads on by "%s"', async (source, info, name, path, query) => {
  paySource.set(source)
  const { tap } = openResult('B1', { pay_status: 2, ...info })
  await tap(name)
  await expect.poll(() => topScreen.value).toMatchObject({ path, query })
})

test('a payment can only be made once, and only on a phone that knows it', async () => {
  const open = (code: string, info: object) =>
    openScreen(withPopups(Index), `/otherpages/pay/index/index?code=${code}`, {
      'pay/info': { ...due, ...info },
      'order/detail': { order_id: 131, order_status: 0 },
      'member/info': { member_id: 7 },
      'pay/type': { pay_type: 'wechatpay' },
      'pay/getBalanceConfig': { balance_show: 0 },
    })
  // Nothing was handed over for C1, so the screen shows the amount but neither a button to pay nor
  // a claim that it is paid.
  const foreign = open('C1', {})
  await foreign.shows('支付金额 ￥88.00 药品订单')
  expect(foreign.text()).not.toMatch(/立即支付|已支付/)
  await open('C2', { pay_status: 2 }).shows('￥88.00 药品订单 已支付')

  onTestFinished(() => endPayment('C3', false))
  handOver('C3', ['order-131'])
  // A cancelled attempt frees the payment to be made again.
  recordOutcome('C3', { state: 'cancelled' })
  const own = open('C3', {})
  await own.tap('立即支付')
  await own.shows('支付金额88.00元')
  // The outcome arrives while the confirmation is open, and the screen below must follow it
  // without being reopened.
  recordOutcome('C3', { state: 'paid' })
  await own.shows('药品订单 支付确认中，请勿重复支付')
})

// The payment itself still reads as unpaid, so only the order's status can give away that it was
// paid or closed. The user is then led to the list of orders.
test.each([1, -1])('an order whose status is now %i isn’t paid any more', async (order_status) => {
  const code = `D${order_status}`
  handOver(code, ['order-131'])
  recordOutcome(code, { state: 'cancelled' })
  onTestFinished(() => endPayment(code, false))
  const { tap } = openScreen(withPopups(Index), `/otherpages/pay/index/index?code=${code}`, {
    'pay/info': due,
    'order/detail': { order_id: 131, order_status },
  })
  await tap('立即支付')
  await expect.poll(() => topScreen.value.path).toBe('/pages/order/list/list')
})

test('the screen before an outside payment page waits until the payment has arrived', async () => {
  // Kept in a variable because the test replaces an answer while the screen is open.
  const answers: Parameters<typeof openScreen>[2] = { 'pay/status': { pay_status: 0 } }
  // Encoded, as the page has a query of its own that would otherwise mix with that of the screen.
  const page = encodeURIComponent('https://pay.example.com/?id=1')
  const address = `/otherpages/pay/wx_pay/wx_pay?out_trade_no=E1&wx_alipay=${page}`
  const { shows, sentTo } = openScreen(WxPay, address, answers)
  const question = await nextQuestion()
  expect(question.content).toBe('即将前往 pay.example.com 完成支付')
  // Declining keeps the user here, with a button to go later, and must not stop the screen from
  // asking for the status.
  question.answer(false)
  await shows('支付完成后，将自动显示支付结果 前往支付 pay.example.com')
  // More than one request shows that the screen keeps asking; only then does the answer change to
  // paid.
  await expect.poll(() => sentTo('pay/status').length).toBeGreaterThan(1)
  answers['pay/status'] = { pay_status: 2 }
  const path = '/otherpages/pay/result/result'
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { code: 'E1' } })
})

test('the app offers each outside payment page by itself, but only once', async () => {
  const [first, second] = ['https://pay.example.com/?id=1', 'https://pay.example.com/?id=2']
  // Stands for a page that was offered before. E2 brings the same page and must open no question,
  // while E3 brings another one and must ask.
  stored('payPage', '').set(first)
  const open = (code: string, page: string) =>
    openScreen(
      WxPay,
      `/otherpages/pay/wx_pay/wx_pay?out_trade_no=${code}&wx_alipay=${encodeURIComponent(page)}`,
      { 'pay/status': { pay_status: 0 } },
    )
  await open('E2', first).shows('前往支付 pay.example.com')
  expect(modals).toEqual([])
  open('E3', second)
  const question = await nextQuestion()
  expect(question.content).toBe('即将前往 pay.example.com 完成支付')
  question.answer(false)
})

test('the result of a payment stays open once it has arrived, even if the shop no longer shows the payment', async () => {
  // Emptied first, so that the check at the end speaks of this screen alone.
  notice.title = ''
  // The true records the payment as paid on this phone. That has to be enough, since the shop
  // answers with no data; the amount is then unknown and not part of the text.
  endPayment('G1', true)
  const { shows } = openScreen(Result, '/otherpages/pay/result/result?code=G1', {
    'pay/info': { code: 0, data: null },
    'memberconsume/api/config/info': { is_use: 0 },
  })
  await shows('支付成功 查看订单 回到首页')
  expect(notice.title).toBe('')
})

test('a shop that no longer rewards orders promises nothing', async () => {
  const { addonIsExit } = appState
  appState.addonIsExit = { memberconsume: 1 }
  onTestFinished(() => void (appState.addonIsExit = addonIsExit))
  const reward = { is_use: 1, value: { point_num: 88 } }
  const answers: Parameters<typeof openScreen>[2] = {
    'pay/info': { ...due, out_trade_no: 'G2', pay_status: 2 },
    'memberconsume/api/config/info': reward,
  }
  const { shows, text, comeBack } = openScreen(Result, '/otherpages/pay/result/result?code=G2', answers)
  await shows('恭喜获得以下奖励 积分88')
  // The points stay in the answer and only is_use changes, so the switch alone must decide. Coming
  // back makes the screen ask again.
  answers['memberconsume/api/config/info'] = { ...reward, is_use: 0 }
  await comeBack()
  await expect.poll(text).not.toContain('恭喜获得')
})

test.each([
  ['paid', 'a new list of recharges', true],
  ['cancelled', 'the list that was open before', false],
] as const)('a recharge that was %s leads to %s', async (state, _, isNew) => {
  const code = `H-${state}`
  handOver(code)
  recordOutcome(code, { state })
  onTestFinished(() => endPayment(code, false))
  // Puts a list of recharges below the result, so that the way on has a screen it could return to.
  push({ path: '/otherpages/recharge/order_list/order_list', query: {} })
  const below = topScreen.value.id
  paySource.set('recharge')
  const { tap } = openResult(code, { order_id: 0 })
  await tap('充值记录')
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/recharge/order_list/order_list')
  // The path is the same in both cases, so only the id tells them apart: a paid recharge needs a
  // list opened afresh, whereas after a cancelled one the list below is shown again.
  expect(topScreen.value.id !== below).toBe(isNew)
})
