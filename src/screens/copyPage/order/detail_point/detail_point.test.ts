/*
 * Opens the details of an exchange of points against prepared answers, and checks the texts, the
 * picture, closing, paying and the screens it leads to. The order's answer holds the full cost,
 * and 'pay/info' what is left to pay, so the amount shown depends on which of them applies. Tests
 * replace an entry of `answers` to let the exchange move on.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { paySource } from '@/features/payment/paySource'
import { topScreen } from '@/platform/screens'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import DetailPoint from './detail_point.vue'

beforeEach(() => {
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

/**
 * The order's 47.60 is 39.00 + 8.60, so the price already covers both pieces and isn't multiplied
 * by num.
 */
const exchange = {
  order_id: 5,
  order_no: 'JF5',
  out_trade_no: 'P5',
  order_status: 0,
  type: 1,
  exchange_name: '蛋白粉',
  exchange_goods_id: 9,
  num: 2,
  point: 2000,
  price: '39.00',
  delivery_price: '8.60',
  order_money: '47.60',
}

/**
 * Of the 47.60, 30.00 is already paid, which leaves the 17.60 in 'pay/info'. As the screen is
 * answered from the returned `answers`, later changes to it take effect at the next request.
 */
function open(changes: object = {}) {
  const answers: Parameters<typeof openScreen>[2] = {
    'pointexchange/api/order/info': { ...exchange, ...changes },
    'pointexchange/api/order/close': { code: 0, data: {} },
    // The balance has paid the rest.
    'pay/info': { out_trade_no: 'P5', pay_money: '17.60' },
    'pay/type': { pay_type: 'wechatpay' },
    'pay/getBalanceConfig': { balance_show: 0 },
    'member/info': { member_id: 7 },
  }
  const address = '/copyPage/order/detail_point/detail_point?order_id=5'
  return { ...openScreen(withPopups(DetailPoint), address, answers), answers }
}

test.each([
  [
    'to be paid',
    {},
    '待支付 蛋白粉 2000积分+￥39.00 ×2 订单编号： JF5 复制 订单交易号： P5 创建时间： 使用积分 2000 运费 ￥8.60 实付金额： ￥17.60 关闭 支付',
  ],
  ['paid', { order_status: 1 }, '使用积分 2000 运费 ￥8.60 实付金额： ￥47.60'],
  [
    'for points alone',
    {
      order_status: 1,
      type: 2,
      exchange_name: '满减券',
      price: '0.00',
      delivery_price: '0.00',
      order_money: '0.00',
    },
    '已完成 满减券 2000积分 ×2 订单编号： JF5 复制 订单交易号： P5 创建时间： 使用积分 2000',
  ],
  ['closed', { order_status: -1 }, '已关闭 蛋白粉'],
])('an exchange that is %s', async (_, changes, text) => {
  await open(changes).shows(text)
})

test('a customer who doesn’t pay the rest of an exchange can close it', async () => {
  const { answers, page, shows, tap, sentTo } = open()
  await shows('实付金额： ￥17.60')
  await tap('支付')
  await shows('支付金额17.60元')
  // Leaves the payment without paying, which must not prevent the exchange from being closed.
  page.querySelector<HTMLElement>('.prompt-popup [aria-label=关闭]')?.click()
  // Looks only for a button that is enabled and reads exactly 关闭, and is polled for up to ten
  // seconds, since the button may not be usable right after the popup closes.
  const close = () =>
    [...page.querySelectorAll<HTMLElement>('button:enabled')].find((each) => each.textContent === '关闭')
  ;(await vi.waitUntil(close, { timeout: 10_000 })).click()
  const question = await nextQuestion()
  // Set before the answer, so that the request which follows the closing already finds the
  // exchange closed.
  answers['pointexchange/api/order/info'] = { ...exchange, order_status: -1 }
  question.answer(true)
  await shows('已关闭 蛋白粉')
  expect(sentTo('order/close')).toMatchObject([{ order_id: '5' }])
})

test('goods that are being sent have the details of their order', async () => {
  // The related order 31 takes over, and the delivery type “store” selects the details of a
  // pickup.
  open({ order_status: 1, relate_order_id: 31, delivery_type: 'store' })
  const path = '/copyPage/order/detail_pickup/detail_pickup'
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { order_id: '31' } })
})

test('once an exchange is paid, its details say what it has cost, not what was left to pay', async () => {
  const { answers, shows, comeBack } = open()
  await shows('实付金额： ￥17.60')
  // 'pay/info' still says 17.60, so the 47.60 expected below can only come from the order.
  answers['pointexchange/api/order/info'] = { ...exchange, order_status: 1 }
  await comeBack()
  await shows('已完成 蛋白粉')
  await shows('实付金额： ￥47.60')
})

test.each([
  ['unpaid', 0, 'order-icon.png'],
  ['complete', 1, 'order-icon-received.png'],
  ['closed', -1, 'order-icon-close.png'],
])('an exchange that is %s has the picture for that', async (_, order_status, picture) => {
  const { page } = open({ order_status })
  // Compares just the file name, the last part of the address, so the folder may change.
  const icon = () => page.querySelector<HTMLImageElement>('.detail-frame__icon')?.src.split('/').at(-1)
  await expect.poll(icon).toBe(picture)
})

test('a tap on what was exchanged opens it among the offers for points', async () => {
  const { tap } = open()
  await tap('蛋白粉 2000积分+￥39.00 ×2')
  expect(topScreen.value).toMatchObject({ path: '/promotionpages/point/detail/detail', query: { id: '9' } })
})

test('the result of a payment leads to the exchange that it was for', async () => {
  // The order and 'pay/info' must name the same payment, P6, as the result screen is opened with
  // it as its code.
  const { answers, shows, tap } = open({ out_trade_no: 'P6' })
  answers['pay/info'] = { out_trade_no: 'P6', pay_money: '17.60' }
  await shows('实付金额： ￥17.60')
  await tap('支付')
  await shows('支付金额17.60元')
  // It was just paid on a different phone.
  answers['pay/info'] = { out_trade_no: 'P6', pay_money: '17.60', pay_status: 2 }
  await tap('确认支付')
  const path = '/otherpages/pay/result/result'
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { code: 'P6' } })
  // The address of the result only names the payment. That it was for an exchange is kept in
  // paySource.
  expect(paySource.get()).toBe('pointexchange')
})
