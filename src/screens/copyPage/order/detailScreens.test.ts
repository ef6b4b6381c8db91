/*
 * Opens the four screens for the details of an order against prepared answers of the shop, and
 * checks their texts, buttons, pictures and the screens that taps lead to. Nearly all tests go
 * through `open`, which lays a few changes over one common order. Tests in which the order moves
 * on replace its answer after opening, then trigger whatever makes the screen ask again. Shared
 * state such as the session, appState and ctrl is put back or cleared when a test ends.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import type { Component } from 'vue'
import { refundInfo } from '@/features/orders/useOrderOperations'
import { endPayment, handOver, recordOutcome } from '@/features/payment/paymentsUnderWay'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { ctrl } from '@/services/ctrl'
import { nameMember, renewToken } from '@/services/session'
import { hasEntries } from '@/ui/form/useLeaveQuestion'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Detail from './detail/detail.vue'
import LocalDelivery from './detail_local_delivery/detail_local_delivery.vue'
import Pickup from './detail_pickup/detail_pickup.vue'
import Virtual from './detail_virtual/detail_virtual.vue'

/**
 * Turns a Chinese wall-clock time into Unix seconds, whatever the time zone of the machine:
 * 1970-01-01T08:00:01 gives 1.
 */
const at = (time: string) => Date.parse(`${time}+08:00`) / 1000

/**
 * The sums agree: 2 × 5.00 + 3 × 10.00 makes 40.00 for the goods, and 40.00 + 8.00 − 5.00 makes
 * the 43.00 to pay. Only the first line already has a refund, so the two lines offer different
 * buttons.
 */
const order = {
  order_id: 31,
  order_no: 'DD31',
  out_trade_no: 'D31',
  order_status: 3,
  order_status_name: '已发货',
  create_time: at('2024-03-05T07:05:09'),
  pay_status: 1,
  pay_type_name: '微信支付',
  pay_time: at('2024-03-05T23:30:00'),
  delivery_type_name: '快递配送',
  name: '王敏',
  mobile: '13800000101',
  full_address: '甲市',
  address: '三路 3 号',
  goods_money: '40.00',
  delivery_money: '8.00',
  coupon_money: '5.00',
  pay_money: '43.00',
  order_goods: [
    { order_goods_id: 1, sku_id: 70, goods_id: 7, sku_name: '口罩', num: 2, price: '5.00', refund_status: 1 },
    { order_goods_id: 2, sku_id: 80, goods_id: 8, sku_name: '手套', num: 3, price: '10.00' },
  ],
}

beforeEach(() => {
  // Registered before the test body runs, so the storage is cleared even after a test that fails.
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

/**
 * The changes replace whole fields of the common order. The returned `answers` is the same object
 * that the screen's requests are answered from, so a test can assign a new 'order/detail' later,
 * and the next request gets it.
 */
function open(screen: Component, changes: object = {}) {
  const answers: Parameters<typeof openScreen>[2] = {
    'order/detail': { ...order, ...changes },
    'order/getSettlementType': [
      { id: 18, name: '货到付款', is_pay: 0 },
      {
        id: 19,
        name: '对公转账',
        is_pay: 0,
        json_data: { name: '户名：示例公司', account: '账号：0000 1111' },
      },
    ],
    'order/takedelivery': { code: 0, data: {} },
    'goodsevaluate/config': { evaluate_status: 1, evaluate_show: 1, evaluate_audit: 1 },
    'pay/type': { pay_type: 'wechatpay' },
    'pay/getBalanceConfig': { balance_show: 0 },
    'member/info': { member_id: 7 },
    'config/servicer': { system: 1 },
  }
  const opened = openScreen(withPopups(screen), '/copyPage/order/detail/detail?order_id=31', answers)
  return { ...opened, answers }
}

/**
 * These pieces of expected text are shared by several rows below. They follow from the common
 * order, so a change to its numbers, times or amounts must be made here too.
 */
const identity = '订单编号： DD31 复制 订单交易号： D31 创建时间： 2024-03-05 07:05:09'
const payment = '支付方式： 微信支付 支付时间： 2024-03-05 23:30:00'
const money = '商品金额 ￥40.00 运费 ￥8.00 优惠券 -￥5.00 实付金额： ￥43.00'
const lines = '口罩 ￥5.00 ×2 手套 ￥10.00 ×3'
const store = {
  delivery_store_name: '滨江店',
  delivery_store_info: { full_address: '乙市', open_date: '08:30-20:00' },
}

/**
 * Half past midnight on 31 March in China is still 30 March in UTC, so the expected date only
 * appears if the time is read in Chinese time.
 */
const presale = { promotion_type: 'presale', predict_delivery_time: at('2024-03-31T00:30:00') }

// Each text is a stretch of what the screen shows, not all of it, and what is missing inside a
// stretch counts. With “已发货 王敏” no delivery date can stand between the status and the name, so the
// date belongs to order_status 1 alone among these rows. The finished pickup still has its
// delivery_code 8866, but the text goes straight from the phone number to the goods. The service
// leaves out the freight although the order has 8.00 for it.
test.each<[string, Component, object, string]>([
  [
    'a delivery by express',
    Detail,
    {},
    `已发货 王敏 13800000101 收货地址：甲市 三路 3 号 口罩 ￥5.00 ×2 更多 查看退款 手套 ￥10.00 ×3 更多 申请退款 ${identity} ${payment} 配送方式： 快递配送 开票员： ${money}`,
  ],
  [
    'a presale that is to be sent',
    Detail,
    { ...presale, order_status: 1 },
    '已发货 预计2024-03-31日后发货 王敏',
  ],
  ['a presale that was sent', Detail, presale, '已发货 王敏'],
  ['a presale that isn’t paid', Detail, { ...presale, order_status: 0 }, '已发货 王敏'],
  [
    'a local delivery',
    LocalDelivery,
    {
      buyer_ask_delivery_time: at('2024-03-06T15:30:00'),
      package_list: { deliverer: '王师傅', deliverer_mobile: '139' },
    },
    `送达时间： 15:30 配送员： 王师傅 外卖电话： 139 口罩 ￥5.00 ×2 查看退款 手套`,
  ],
  [
    'a pickup',
    Pickup,
    { ...store, order_status: 2, order_status_name: '待提货', delivery_code: '8866', is_enable_refund: 1 },
    `待提货 滨江店 08:30-20:00 乙市 预留手机号： 13800000101 提货码： 8866 复制 口罩 ￥5.00 ×2 查看退款 手套 ￥10.00 ×3 申请退款`,
  ],
  [
    'a pickup that is over',
    Pickup,
    { ...store, order_status: 10, order_status_name: '已完成', delivery_code: '8866', is_enable_refund: 0 },
    `已完成 滨江店 08:30-20:00 乙市 预留手机号： 13800000101 口罩 ￥5.00 ×2 查看售后 手套 ￥10.00 ×3 ${identity}`,
  ],
  [
    'a service that isn’t paid',
    Virtual,
    { order_status: 0, order_status_name: '待付款', pay_status: 0, goods_class: 2 },
    `待付款 手机号码： 13800000101 ${lines} ${identity} 商品金额 ￥40.00 优惠券 -￥5.00 实付金额： ￥43.00`,
  ],
])('the details of %s', async (_, screen, changes, text) => {
  await open(screen, changes).shows(text)
})

// Both settlements come with the same three actions, yet the bank transfer, 19, loses the button
// 支付. Its account details arrive as “label：value” texts, which the screen shows as rows of their
// own.
test.each([
  [18, '结算方式： 货到付款 开票员：', '联系商家 关闭订单 支付'],
  [19, '结算方式： 对公转账 户名： 示例公司 账号： 0000 1111 开票员：', '联系商家 关闭订单'],
])('an unpaid order with the settlement %i says how to pay it', async (settle_type_id, rows, buttons) => {
  const action = ['联系商家', '关闭订单', '支付'].map((title) => ({ action: title, title }))
  // The actions use their own titles as names, so the buttons can be compared by text alone.
  const unpaid = { order_status: 0, pay_status: 0, is_fenxiao: 1, settle_type_id, action }
  const { page, shows } = open(Detail, unpaid)
  await shows(rows)
  await shows('上传凭证')
  const shown = [...page.querySelectorAll('.detail-frame__bar button')].map(({ textContent }) =>
    textContent.trim(),
  )
  expect(shown.join(' ')).toBe(buttons)
})

test('a tap on a line of an order opens these goods', async () => {
  const { tap } = open(Detail)
  // The second line is tapped, so that a screen which opened the first line for any tap would
  // fail: sku_id must be 80, not 70.
  await tap('手套')
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '80' } })
})

// The remaining uses are the total less those used, 5 − 1 = 4. Once is_veirfy is 1, the code is
// expected to be gone altogether.
test.each([
  [
    'was used once',
    { is_veirfy: 0, total_verify_num: 5, verify_num: 1 },
    '核销码： HX1 复制 核销信息 剩余次数： 4次（共5次）',
  ],
  ['was used up', { is_veirfy: 1, total_verify_num: 5, verify_num: 5 }, undefined],
])('the code of a service that %s', async (_, use, shown) => {
  const service = { goods_class: 2, virtual_code: 'HX1', virtual_goods: { ...use, verify_record: [] } }
  const { shows, text } = open(Virtual, service)
  // Waits until the order has loaded. Before that the checks for missing text would pass on an
  // empty screen.
  await shows('实付金额： ￥43.00')
  if (shown) await shows(shown)
  else expect(text()).not.toContain('核销码')
  // The phone number is only needed until there is a code.
  expect(text()).not.toContain('手机号码')
})

test('an order that was just paid can’t be paid or closed again', async () => {
  renewToken('token')
  nameMember(7)
  // The payment is found by D31, the out_trade_no of the order. It must be handed over before its
  // outcome can be recorded.
  handOver('D31', ['order-31'])
  recordOutcome('D31', { state: 'paid' })
  // The common order has this number in the other tests too, so the payment mustn't outlast this
  // one.
  onTestFinished(() => endPayment('D31', false))
  const action = [
    { action: 'orderClose', title: '关闭订单' },
    { action: 'orderPay', title: '支付' },
    { action: 'trace', title: '查看物流' },
  ]
  // The shop still calls the order unpaid and offers to close or pay it. Only the outcome recorded
  // above says otherwise, and it has to win.
  const { page, shows } = open(Detail, { order_status: 0, pay_status: 0, action })
  await shows('支付确认中，请勿重复支付')
  const shown = [...page.querySelectorAll('.detail-frame__bar button')].map(({ textContent }) =>
    textContent.trim(),
  )
  expect(shown).toEqual(['查看物流'])
})

test('the shop’s chat knows which order a customer asks about', async () => {
  const { addonIsExit } = appState
  // The tests share appState, so the former table is put back when this one ends.
  appState.addonIsExit = { servicer: 1 }
  onTestFinished(() => void (appState.addonIsExit = addonIsExit))
  const { tap } = open(Detail)
  await tap('联系客服')
  expect(topScreen.value).toMatchObject({ path: '/otherpages/chat/room/room', query: { order_id: '31' } })
})

test('a tap on the store of a pickup opens that store', async () => {
  const { tap } = open(Pickup, { ...store, delivery_store_id: 3 })
  await tap('滨江店')
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/index/storedetail/storedetail',
    query: { store_id: '3' },
  })
})

test('a refund is for the line above the button', async () => {
  const { tap } = open(Detail, { order_status: 10 })
  // The first line already has a refund, so this button belongs to the second line, whose
  // order_goods_id is 2.
  await tap('申请售后')
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/order/refund/refund',
    query: { order_goods_id: '2' },
  })
})

test('a customer who has changed the proofs of a payment is asked before leaving the order', async () => {
  // The two pictures are joined by a comma in one text, and the screen numbers them from 1, so
  // 删除支付凭证2 removes b.png.
  const unpaid = { order_status: 0, pay_status: 0, settle_type_id: 19, voucher_img: 'a.png,b.png' }
  const { tap, control } = open(Detail, unpaid)
  await control('删除支付凭证2')
  // Proofs that were merely loaded from the order don't count as entries. Without this check, a
  // screen that asks each time would pass.
  expect(hasEntries()).toBe(false)
  await tap('删除支付凭证2')
  expect(hasEntries()).toBe(true)
})

test('a customer can have all goods of an order refunded at once', async () => {
  const { YJTK } = ctrl
  // The button for refunding everything depends on this switch, which is shared and therefore
  // restored afterwards.
  ctrl.YJTK = true
  onTestFinished(() => void (ctrl.YJTK = YJTK))
  const { tap } = open(Detail)
  await tap('一键退款')
  expect(topScreen.value.path).toBe('/otherpages/order/refund/refund')
  // The order is passed on through refundInfo, with both lines and their full numbers, 2 and 3.
  expect(refundInfo.get()).toMatchObject({ order_id: 31, order_goods: [{ num: 2 }, { num: 3 }] })
})

test('what can be done with an order follows its state', async () => {
  const { answers, shows, tap, control, sentTo } = open(Detail, {
    action: [{ action: 'memberTakeDelivery', title: '确认收货' }],
  })
  await tap('确认收货')
  const question = await nextQuestion()
  // The new state has to be in place before the question is answered, because the answer sends the
  // receipt and makes the screen load the order again.
  answers['order/detail'] = {
    ...order,
    order_status: 10,
    order_status_name: '已完成',
    is_evaluate: 1,
    evaluate_status: 0,
  }
  question.answer(true)
  await shows('已完成 王敏')
  // The id comes from the address of the screen, so it is text here, while the order itself has
  // the number 31.
  expect(sentTo('order/takedelivery')).toMatchObject([{ order_id: '31' }])
  await control('评价')
  await tap('评价')
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/order/evaluate/evaluate',
    query: { order_id: '31' },
  })
})

test('a customer who pulls an order down sees what has become of it', async () => {
  const { answers, shows } = open(Detail)
  await shows('已发货 王敏')
  answers['order/detail'] = { ...order, order_status: 10, order_status_name: '已完成' }
  // Runs the handlers that the screen has registered for the gesture, since the test can't pull
  // the page itself.
  for (const handler of topScreen.value.events.pullDownRefresh) handler()
  await shows('已完成 王敏')
})

test('the details show an order as paid as soon as the shop knows', async () => {
  const { answers, shows } = open(Detail, { order_status: 0, order_status_name: '待付款' })
  // The first state must have been shown, or the new answer could already serve the first request
  // and nothing would prove a second one.
  await shows('待付款 王敏')
  answers['order/detail'] = { ...order, order_status: 1, order_status_name: '待发货' }
  // The random number belongs to no order here, so the end of any payment must make the screen ask
  // the shop again.
  endPayment(crypto.randomUUID(), true)
  await shows('待发货 王敏')
})

test.each<[string, Component, boolean]>([
  ['a service', Virtual, true],
  ['goods', Detail, false],
])('the details of an unpaid order of %s count down: %s', async (_, screen, isShown) => {
  // Created now and closed after 1800 seconds, the order has at most 30 minutes left. Checking
  // only “00:” for the hours keeps the test independent of how many seconds pass.
  const create_time = Math.floor(Date.now() / 1000)
  const { page, shows } = open(screen, { order_status: 0, create_time, auto_close: 1800 })
  await shows('剩余时间：00:')
  // The countdown is in the page on both screens and is merely hidden for goods, so its text
  // proves nothing and the style has to be read.
  expect(page.querySelector<HTMLElement>('.order-detail__time')?.style.display !== 'none').toBe(isShown)
})

test.each<[string, Component, object, string]>([
  ['status', Detail, { order_status_action: { icon: 'upload/status.png' } }, '/upload/status.png'],
  ['invoice', Detail, { invoice_image: 'https://tax.example.com/1.png' }, 'https://tax.example.com/1.png'],
  [
    'code for the pickup',
    Pickup,
    { ...store, order_status: 2, delivery_code: '8866', pickup: 'upload/pickup.png' },
    '/upload/pickup.png',
  ],
  [
    'code of a service',
    Virtual,
    { goods_class: 2, virtualgoods: 'upload/code.png', virtual_goods: { is_veirfy: 0, verify_record: [] } },
    '/upload/code.png',
  ],
])('an order shows the picture of its %s', async (_, screen, changes, address) => {
  const { page } = open(screen, changes)
  // The browser turns src into a full address. Without the page's own origin, upload/status.png
  // reads /upload/status.png, while the picture on another host keeps its whole address.
  const pictures = () => [...page.querySelectorAll('img')].map(({ src }) => src.replace(location.origin, ''))
  await expect.poll(pictures).toContain(address)
})
