/*
 * Runs the order list screen against prepared answers from the shop and checks both what it shows
 * and what it sends. open mounts the list with its popups and returns helpers; its answers object
 * can be changed during a test, so that the next request gets something else. Because requests and
 * redraws take time, most checks poll until the expected state is reached. Orders are told apart
 * by their numbers, such as DD31, which order derives from the id.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { refundInfo } from '@/features/orders/useOrderOperations'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { modals } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { endLogin } from '@/services/session'
import { ctrl } from '@/services/ctrl'
import { dateText } from '@/services/time'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import List from './list.vue'

const line = { order_goods_id: 1, sku_name: '口罩', num: 2, price: '5.00' }
const pay = [
  { action: 'orderClose', title: '关闭订单' },
  { action: 'orderPay', title: '支付' },
]
/**
 * The number and the price follow from the id, so order 32 is DD32 and costs 32.00. A mixed-up
 * order therefore shows in the text. The fields come last and can replace any default.
 */
const order = (order_id: number, fields: object) => ({
  order_id,
  order_no: `DD${order_id}`,
  order_status: 1,
  order_status_name: '待发货',
  goods_num: 2,
  pay_money: `${order_id}.00`,
  order_goods: [{ ...line, order_goods_id: order_id }],
  ...fields,
})
/**
 * One order for each kind of card: two unpaid neighbours with the same buttons, one shipped order
 * of type 2, and a completed one that can be evaluated further.
 */
const all = {
  list: [
    order(31, { order_status: 0, order_status_name: '待付款', action: pay }),
    order(32, { order_status: 0, order_status_name: '待付款', action: pay }),
    order(33, {
      order_type: 2,
      order_status: 3,
      order_status_name: '已发货',
      action: [{ action: 'memberTakeDelivery', title: '确认收货' }],
    }),
    order(34, { order_status: 10, order_status_name: '已完成', is_evaluate: 1, evaluate_status: 1 }),
  ],
  page_count: 1,
}

beforeEach(() => {
  // Registered before each test, so the storage is emptied even after a failure and no login or
  // setting reaches the next test.
  onTestFinished(() => {
    localStorage.clear()
    sessionStorage.clear()
  })
})

/**
 * The changes are spread last and so replace the usual answers. Callers keep the returned answers
 * object and assign to it when a later request should be answered differently.
 */
function open(query = '', changes: Parameters<typeof openScreen>[2] = {}) {
  const answers: Parameters<typeof openScreen>[2] = {
    'order/lists': all,
    'order/orderCount': [4, 2, 0, 1, 1],
    'order/close': { code: 0, data: {} },
    'order/takedelivery': { code: 0, data: {} },
    'cart/lists': [],
    'goodsevaluate/config': { evaluate_status: 1, evaluate_show: 1, evaluate_audit: 1 },
    'pay/type': { pay_type: 'wechatpay' },
    'pay/getBalanceConfig': { balance_show: 0 },
    'member/info': { member_id: 7 },
    ...changes,
  }
  const opened = openScreen(withPopups(List), `/pages/order/list/list${query}`, answers)
  // Looks the card up afresh at each call, since a reload of the list can replace the elements.
  const cardOf = (no: string) =>
    [...opened.page.querySelectorAll('article')].find(({ textContent }) => textContent.includes(no))
  return {
    ...opened,
    answers,
    async tapAt(no: string, name: string) {
      // Disabled buttons are left out, so a tap waits until the order can be operated again.
      const buttons = () => [...(cardOf(no)?.querySelectorAll('button:enabled') ?? [])]
      // Comparing the beginning is enough to find the goods, whose button has more text after the
      // name.
      const find = () => buttons().find(({ textContent }) => textContent.trim().startsWith(name))
      ;(await vi.waitUntil(find, { timeout: 10_000 })).dispatchEvent(new Event('click'))
    },
    /** The cards without their goods. */
    cards: () =>
      [...opened.page.querySelectorAll('article')].map(({ textContent }) =>
        textContent.replace(/\s+/g, '').replace(/^订单号：|口罩.*(?=共)/g, ''),
      ),
  }
}

/** Answers the question that the app asks next. */
async function answer(isAgreed: boolean) {
  const question = await nextQuestion()
  question.answer(isAgreed)
  // Waits until this question is gone; otherwise the next call could pick up the same one again.
  await expect.poll(() => modals.includes(question)).toBe(false)
}

// DD31 and DD32 have the same buttons, so acting on DD32 shows whether the handlers are tied to
// the right card. Each question is asked for one order while others were touched before it.
test('a tap below an order is for this order, not for its neighbour', async () => {
  const { shows, text, tapAt, tap, sentTo, cards } = open()
  await shows('DD34')
  // White space, the label of the number and the goods are cut out, which leaves number, state,
  // total and buttons. The last card shows buttons that aren't in its action list.
  expect(cards()).toEqual([
    'DD31待付款共2件商品实付款：￥31.00关闭订单支付',
    'DD32待付款共2件商品实付款：￥32.00关闭订单支付',
    'DD33已发货共2件商品实付款：￥33.00确认收货',
    'DD34已完成共2件商品实付款：￥34.00追评查看物流再次购买',
  ])
  await tapAt('DD32', '支付')
  await shows('支付金额32.00元')
  await tap('关闭')
  await tapAt('DD32', '关闭订单')
  // Declining must send nothing. The check on order/close below proves it, since it expects
  // exactly one request after two taps.
  await answer(false)
  await tapAt('DD33', '确认收货')
  await answer(true)
  await expect.poll(() => sentTo('order/takedelivery')).toMatchObject([{ order_id: '33' }])
  await tapAt('DD32', '关闭订单')
  await answer(true)
  await expect.poll(() => sentTo('order/close')).toMatchObject([{ order_id: '32' }])
  await shows('订单正在处理中')
  // Then all open lists load again, which must be over before the next test.
  await expect.poll(text).not.toContain('订单正在处理中')
  await tapAt('DD34', '再次购买')
  await expect.poll(() => sentTo('cart/rebuyOrder')).toMatchObject([{ order_id: '34' }])
})

// Order 33 is of type 2 and opens the pickup page, while order 31 opens the ordinary detail page.
// The last two cases are buttons of the completed order, and each page must receive the id of the
// card that was tapped.
test.each([
  ['DD33', '口罩', '/copyPage/order/detail_pickup/detail_pickup', '33'],
  ['DD31', '口罩', '/copyPage/order/detail/detail', '31'],
  ['DD34', '追评', '/otherpages/order/evaluate/evaluate', '34'],
  ['DD34', '查看物流', '/otherpages/order/logistics/logistics', '34'],
])('a tap on %s: %s opens %s', async (no, name, path, order_id) => {
  const { tapAt } = open()
  await tapAt(no, name)
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { order_id } })
})

// Only evaluate_status decides about the button: 1 with evaluate_show 0 still offers it, and 0
// with evaluate_show 1 doesn't.
test.each([
  ['can be evaluated even if others can’t see that', { evaluate_status: 1, evaluate_show: 0 }, true],
  [
    'can’t be evaluated once the shop only shows old evaluations',
    { evaluate_status: 0, evaluate_show: 1 },
    false,
  ],
])('a completed order %s', async (_, config, canEvaluate) => {
  const { answers, shows, text, tap } = open('', { 'goodsevaluate/config': config })
  await shows('DD34')
  // Order 35 is new, so its appearance proves that the tab has loaded again before the button is
  // looked for.
  answers['order/lists'] = { list: [order(35, { is_evaluate: 1, evaluate_status: 1 })], page_count: 1 }
  await tap('已完成')
  await shows('DD35')
  await expect.poll(() => text().includes('追评')).toBe(canEvaluate)
})

test('the tabs, the search and the way here decide which orders the shop is asked for', async () => {
  const { shows, tap, enter, sentTo, answers } = open('?status=waitsend&order_id=31')
  // Reads the latest request at each call, so that polling sees requests which are sent after a
  // tap.
  const asked = () => sentTo('order/lists').at(-1)
  await shows('DD31')
  expect(asked()).toMatchObject({ order_status: 'waitsend', order_id: '31', keyword: '', page: '1' })
  answers['order/lists'] = { list: [], page_count: 1 }
  await tap('待收货')
  await shows('暂无相关订单')
  // The single order from the address counts for the first list only. Changing the tab sends
  // order_id 0, which lifts that limit.
  expect(asked()).toMatchObject({ order_status: 'waitconfirm', order_id: '0' })
  await enter('请输入您要搜索的商品', ' 口罩 ')
  await tap('已完成')
  // The words only count once they are confirmed.
  await expect.poll(asked).toMatchObject({ order_status: 'waitrate', keyword: '' })
  await tap('搜索')
  // The spaces typed around the word are removed before it is sent.
  await expect.poll(asked).toMatchObject({ order_status: 'waitrate', keyword: '口罩' })
  await tap('待付款')
  await expect.poll(asked).toMatchObject({ order_status: 'waitpay', keyword: '口罩' })
  await tap('清空')
  // Clearing the field takes effect at once, without a tap on the search button, and keeps the
  // tab.
  await expect.poll(asked).toMatchObject({ order_status: 'waitpay', keyword: '' })
})

test('orders of certain days are asked for until the next search, which is for all days', async () => {
  const { shows, tap, sentTo } = open('?status=waitpay')
  const asked = () => sentTo('order/lists').at(-1)
  await shows('DD31')
  await tap('筛选')
  const today = dateText(new Date())
  // Each picker is confirmed without a change, so both dates are the preselected day, today.
  for (const name of ['开始日期', '结束日期']) {
    await tap(name)
    await tap('确定')
    await shows(`${today}`)
  }
  // The pickers only fill in the dates; this tap applies them to the list.
  await tap('确认')
  await expect.poll(asked).toMatchObject({ order_status: 'waitpay', start_time: today, end_time: today })
  await tap('搜索')
  await expect.poll(asked).toMatchObject({ order_status: 'waitpay', start_time: '', end_time: '' })
})

test('an unpaid order says how long it stays open, by the shop’s time', async () => {
  const { answers, tap, shows } = open()
  await shows('DD34')
  // The phone's clock is an hour behind.
  const timestamp = Math.floor(Date.now() / 1000) + 3600
  // Created 600 seconds ago by the shop's clock and closed after 1800, the order has 1200 seconds
  // left. Once a moment has passed, that reads 00:19 and some seconds. Counting by the phone's
  // clock would add the hour and give about 01:19.
  const unpaid = order(35, { order_status: 0, create_time: timestamp - 600, action: pay })
  answers['order/lists'] = { code: 0, timestamp, data: { list: [unpaid], page_count: 1, auto_close: 1800 } }
  await tap('待付款')
  await shows('剩余时间：00:19:')
})

// Order 41 has one proof and order 42 has two, so the sheet's content tells which order it belongs
// to.
test('the proofs of a payment are those of the order above the button', async () => {
  const { answers, page, tap, tapAt, sentTo } = open()
  const offline = { order_status: 0, settle_type: { is_pay: 0 } }
  const list = ['a.png', 'b.png,c.png'].map((voucher_img, index) =>
    order(41 + index, { ...offline, voucher_img }),
  )
  answers['order/lists'] = { list, page_count: 1 }
  await tap('待付款')
  await tapAt('DD42', '上传凭证')
  const proofs = () =>
    [...page.querySelectorAll<HTMLImageElement>('.voucher-sheet img')].map(({ src }) => src.split('/').at(-1))
  await expect.poll(proofs).toEqual(['b.png', 'c.png'])
  await tap('删除支付凭证1')
  // Removing the first proof changes only the sheet; nothing has been sent yet.
  expect(proofs()).toEqual(['c.png'])
  // The change would be lost without a question.
  await tap('收起')
  // Declining keeps the sheet open with the change in it.
  await answer(false)
  expect(proofs()).toEqual(['c.png'])
  answers['order/detail'] = { ...list[1] }
  answers['order/uploadVoucher'] = { code: 0, data: {} }
  // This list never arrives, so what the second look shows can't come from a reloaded list. It has
  // to come from what was sent.
  answers['order/lists'] = () => new Promise<object>(() => undefined)
  await tap('提交')
  await expect
    .poll(() => sentTo('order/uploadVoucher'))
    .toMatchObject([{ order_id: '42', voucher_img: 'c.png' }])
  // A second look shows what was sent.
  await expect.poll(proofs).toEqual([])
  await tapAt('DD42', '上传凭证')
  await expect.poll(proofs).toEqual(['c.png'])
})

test('a list that began with a single order has all of them once the customer comes back', async () => {
  const { shows, sentTo, comeBack } = open('?order_id=31')
  await shows('DD31')
  expect(sentTo('order/lists')[0]).toMatchObject({ order_id: '31' })
  // Coming back loads the list again from page 1, this time without the limit to order 31.
  await comeBack()
  await expect.poll(() => sentTo('order/lists').at(-1)).toMatchObject({ order_id: '0', page: '1' })
})

// The address marks the visitor as somebody who looks at another customer's orders. Then the tabs
// carry the counts 4, 2, 0, 1 and 1 in the order of the answer, and the cards have no buttons at
// all.
test('those who look at a customer’s orders see how many there are in each state, and can’t change them', async () => {
  const { page, shows, tap, enter, sentTo } = open('?ifAllType=true&member_id=5&salesman_id=9')
  await shows('全部4待付款2待发货0待收货1已完成1')
  await shows('DD34')
  expect(page.querySelectorAll('article button')).toHaveLength(0)
  const ofCustomer = expect.objectContaining({ member_id: '5', salesman_id: '9' })
  // Both requests must name the customer and the salesman, or list and numbers would not be about
  // the same orders.
  for (const path of ['order/lists', 'order/orderCount']) expect(sentTo(path)).toContainEqual(ofCustomer)
  // The numbers are those of the orders that were searched for.
  await enter('请输入您要搜索的商品', '口罩')
  await tap('搜索')
  await expect
    .poll(() => sentTo('order/orderCount').at(-1))
    .toMatchObject({ keyword: '口罩', member_id: '5' })
})

test('a customer who has to log in again gets back to the same tab', async () => {
  const { shows, tap, sentTo, comeBack } = open('?status=waitpay')
  await shows('DD31')
  await tap('待收货')
  await expect.poll(() => sentTo('order/lists').at(-1)).toMatchObject({ order_status: 'waitconfirm' })
  // The login ends while the list is open, and the return to the app leads to the login page. The
  // way back must name waitconfirm, the tab chosen last, and not waitpay from the first address.
  endLogin()
  comeBack()
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: '/otherpages/login/login/login',
      query: { back: encodeURIComponent('/pages/order/list/list?status=waitconfirm') },
    })
})

test('a customer who confirms an order far down in the list stays there', async () => {
  const { answers, page, shows, text, tap, tapAt, sentTo } = open()
  const action = [{ action: 'memberTakeDelivery', title: '确认收货' }]
  // Twelve orders, 51 to 62, fill two pages: ten on the first and two on the second. DD62 is
  // therefore only there once page 2 has loaded.
  const shipped = Array.from({ length: 12 }, (_, index) => order(51 + index, { order_status: 3, action }))
  const [first, second] = [{ list: shipped.slice(0, 10) }, { list: shipped.slice(10) }]
  answers['order/lists'] = (fields) => (fields.page === '1' ? first : second)
  await tap('待收货')
  await shows('DD62')
  const before = sentTo('order/lists').length
  let arrive = () => {}
  // Holds back page 2 of the reload until arrive is called, so the test can look at the list in
  // between.
  const later = new Promise<object>((resolve) => (arrive = () => resolve(second)))
  answers['order/lists'] = (fields) => (fields.page === '1' ? first : later)
  await tapAt('DD62', '确认收货')
  await answer(true)
  await expect
    .poll(() => sentTo('order/lists').slice(before))
    .toContainEqual(expect.objectContaining({ page: '2' }))
  // Page 2 has been asked for but not answered. If the list were emptied first, DD62 would be
  // missing now and the customer would lose his place.
  expect(text()).toContain('DD62')
  arrive()
  // Once the reload is complete, no button may stay disabled.
  await expect.poll(() => page.querySelectorAll('article button:disabled').length).toBe(0)
})

test('an order that was just paid is listed as paid as soon as the shop knows', async () => {
  const { answers, shows, cards } = open()
  await shows('DD34')
  answers['order/lists'] = { list: [order(31, {})], page_count: 1 }
  // The payment has a random id that belongs to no order here, so the list must reload after any
  // payment that ends, not just after one of its own.
  endPayment(crypto.randomUUID(), true)
  await expect.poll(cards).toEqual(['DD31待发货共2件商品实付款：￥31.00再次购买'])
})

test('a customer who buys the goods of an order again finds them in the cart', async () => {
  const { answers, tapAt, sentTo } = open()
  answers['cart/rebuyOrder'] = { code: 0, data: {} }
  // Taken before the tap, since the cart may already have been counted when the screen opened.
  const counted = sentTo('cart/count').length
  await tapAt('DD34', '再次购买')
  await expect.poll(() => topScreen.value.path).toBe('/pages/goods/cart/cart')
  // The number at the cart follows.
  expect(sentTo('cart/count').length).toBeGreaterThan(counted)
})

test('all goods of the order above the button are refunded at once', async () => {
  // The switch is shared by all tests, so its former value is put back afterwards.
  const { YJTK } = ctrl
  ctrl.YJTK = true
  onTestFinished(() => void (ctrl.YJTK = YJTK))
  const { answers, tap, tapAt } = open()
  answers['order/lists'] = { list: [order(61, {}), order(62, {})], page_count: 1 }
  await tap('待发货')
  await tapAt('DD62', '一键退款')
  expect(topScreen.value.path).toBe('/otherpages/order/refund/refund')
  // The refund page gets the order through refundInfo, and it must be 62, the second of two orders
  // with the same button.
  expect(refundInfo.get()).toMatchObject({ order_id: 62 })
})

test('a customer far down in the list stays there when a payment ends', async () => {
  const { answers, text, shows, tap, sentTo } = open()
  const paid = Array.from({ length: 12 }, (_, index) => order(71 + index, {}))
  const [first, second] = [{ list: paid.slice(0, 10) }, { list: paid.slice(10) }]
  answers['order/lists'] = (fields) => (fields.page === '1' ? first : second)
  await tap('待发货')
  await shows('DD82')
  const before = sentTo('order/lists').length
  // The second page never arrives this time, so DD82 can only be visible because the old list
  // stays during the reload.
  answers['order/lists'] = (fields) => (fields.page === '1' ? first : new Promise<object>(() => undefined))
  endPayment(crypto.randomUUID(), true)
  await expect
    .poll(() => sentTo('order/lists').slice(before))
    .toContainEqual(expect.objectContaining({ page: '2' }))
  expect(text()).toContain('DD82')
})

test('a customer who looks at the payment of one order after the other sees the price of each', async () => {
  const { page, shows, text, tapAt } = open()
  // The second order comes first, so a price that is kept from the earlier popup or taken from the
  // first card would be noticed.
  for (const id of [32, 31]) {
    await tapAt(`DD${id}`, '支付')
    await shows(`支付金额${id}.00元`)
    page.querySelector<HTMLElement>('.prompt-popup [aria-label=关闭]')?.click()
    // Waits for the popup to vanish, so the next price can't be read from the old one.
    await expect.poll(text).not.toContain('支付金额')
  }
})
