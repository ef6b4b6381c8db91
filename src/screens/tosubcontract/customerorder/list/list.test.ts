/*
 * Tests the list in which a salesman pays, closes, filters and opens the orders of customers. Much
 * of it concerns ticked orders: which can be ticked, which are paid together, and when a tick has
 * to go because the order was paid, closed or left out of view by another tab or filter. The
 * shop's answers are plain objects that a test changes midway, or functions of the requested tab
 * or page. Payments and questions run through shared state, so the tests read the popups, `modals`
 * and `notice` beside the screen.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { handOver, orderName, recordOutcome } from '@/features/payment/paymentsUnderWay'
import { modals, notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import { openPopups } from '@tests/openPopups'
import List from './list.vue'

/**
 * An order that waits for payment and can be closed or paid. With `is_pay` 0 it gets no box for
 * paying it together with others.
 */
const order = (order_id: number, pay_money: string, is_pay = 1) => ({
  order_id,
  order_no: `DD${order_id}`,
  order_status: 0,
  order_status_name: '待付款',
  pay_money,
  settle_type: { is_pay },
  action: [
    { action: 'orderClose', title: '关闭订单' },
    { action: 'orderPay', title: '支付' },
  ],
})

test('a salesman pays several orders at once, and those that stay ticked are still paid together later', async () => {
  onTestFinished(() => localStorage.clear())
  const list = [order(41, '1080.50'), order(42, '89.00'), order(43, '100.00'), order(44, '5.00', 0)]
  const answers = {
    getAgentOrderList: { list, page_count: 1 },
    'pay/type': { pay_type: 'wechatpay' },
    'member/info': { member_id: 7 },
    'order/pay': { code: 0, data: 'T43' },
    'pay/info': { order_id: 43, pay_money: '100.00', pay_status: 0 },
  }
  // The payment opens in a popup, which has to be drawn beside the list for the test to tap in it.
  const screen = openScreen(
    withPopups(List),
    '/tosubcontract/customerorder/list/list?status=waitpay',
    answers,
  )
  await screen.shows('DD44')
  // Pairs of label and state in page order, so one comparison covers which boxes exist and which
  // are ticked.
  const boxes = () =>
    [...screen.page.querySelectorAll<HTMLInputElement>('input[type=checkbox]')].map(
      ({ ariaLabel, checked }) => [ariaLabel, checked],
    )
  const box = (id: number, checked: boolean) => [`选择订单 DD${id}`, checked]
  // The last one is settled outside the app.
  expect(boxes()).toEqual([box(41, false), box(42, false), box(43, false)])
  await screen.tap('选择订单 DD41')
  await screen.tap('选择订单 DD42')
  await screen.tap('合并付款')
  // The sum of the two ticked orders: 1080.50 + 89.00 = 1169.50.
  await screen.shows('支付金额1169.50元')
  await screen.tap('关闭')
  // The closed popup has to be gone, or the taps that follow could meet the one for both orders.
  await expect.poll(() => openPopups().length).toBe(0)
  const ways = [...screen.page.querySelectorAll('button')].filter(
    ({ textContent }) => textContent.trim() === '支付',
  )
  // Counting from 0, this is the button of DD43, which isn't ticked.
  ways[2]?.click()
  await screen.shows('支付金额100.00元')
  await screen.tap('确认支付')
  // Only DD43 is sent, although two others are ticked. The shop answers with T43, under which the
  // next request pays.
  await expect.poll(() => screen.sentTo('order/pay')).toMatchObject([{ order_ids: '43' }])
  await expect.poll(() => screen.sentTo('pay/pay')).toMatchObject([{ out_trade_no: 'T43' }])
  expect(boxes()).toEqual([box(41, true), box(42, true), box(43, false)])
  // The shop doesn't know of the payment yet.
  handOver('T43', [orderName({ order_id: 43, out_trade_no: '' })])
  // The list still holds DD43 as unpaid, so it is the recorded outcome alone that takes its box
  // away. The ticks of the other two have to survive this.
  recordOutcome('T43', { state: 'paid' })
  await expect.poll(boxes).toEqual([box(41, true), box(42, true)])
})

test('while an order is being closed, nothing else can be begun, and only this order says so', async () => {
  onTestFinished(() => localStorage.clear())
  const answers = {
    getAgentOrderList: { list: [order(51, '1.00'), order(52, '2.00')], page_count: 1 },
    'order/close': { code: 0, data: {} },
  }
  const screen = openScreen(List, '/tosubcontract/customerorder/list/list?status=waitpay', answers)
  // Brings 合并付款 into view first, so its absence at the end shows that closing the order took the
  // tick away.
  await screen.tap('选择订单 DD52')
  await screen.shows('合并付款')
  // Each card has these two buttons, so index 2 is 关闭订单 of DD52. The pattern fits whole labels and
  // leaves out other buttons.
  const ways = () =>
    [...screen.page.querySelectorAll('article button')].filter(({ textContent }) =>
      /^(关闭订单|支付)$/.test(textContent.trim()),
    )
  // An event made this way doesn't bubble, so it reaches the button but not the card around it.
  ways()[2]?.dispatchEvent(new Event('click'))
  const question = await vi.waitUntil(() => modals.at(-1))
  // The question hasn't been answered yet, and the buttons of both orders are blocked already.
  await expect.poll(() => ways().map((way) => way.matches(':disabled'))).toEqual([true, true, true, true])
  question.answer(true)
  await expect.poll(() => screen.sentTo('order/close')).toMatchObject([{ order_id: '52' }])
  const cards = () =>
    [...screen.page.querySelectorAll('article')].map(({ textContent }) => textContent.includes('正在处理中'))
  await expect.poll(cards).toEqual([false, true])
  // What is closed isn't paid.
  expect(screen.text()).not.toContain('合并付款')
})

test('a salesman sees the orders of the chosen tab, and those ticked in another aren’t paid there', async () => {
  const address = '/tosubcontract/customerorder/list/list?status=waitpay'
  const { shows, tap, text } = openScreen(List, address, {
    // The order tells which tab was asked for: DD91 waits for payment, DD92 stands for any other
    // tab.
    getAgentOrderList: ({ order_status }) => ({
      list: [order(order_status === 'waitpay' ? 91 : 92, '1.00')],
    }),
  })
  await tap('选择订单 DD91')
  await shows('合并付款')
  await tap('全部')
  await shows('DD92')
  expect(text()).not.toContain('DD91')
  // DD91 comes back into view here, but its tick was dropped with the change of tab and doesn't
  // return.
  await tap('待付款')
  await shows('DD91')
  expect(text()).not.toContain('合并付款')
})

test('a salesman who closes an order far down in the list stays there', async () => {
  onTestFinished(() => localStorage.clear())
  const first = Array.from({ length: 10 }, (_, index) => order(index + 301, '1.00'))
  // The first page ends with DD310 and the second holds only DD311. Any further page is empty.
  const pages: Record<string, object> = { 1: { list: first }, 2: { list: [order(311, '2.00')] } }
  const screen = openScreen(List, '/tosubcontract/customerorder/list/list?status=waitpay', {
    getAgentOrderList: ({ page = '' }) => pages[page] ?? {},
    'order/close': { code: 0, data: {} },
  })
  await screen.shows('DD311')
  const asked = () => screen.sentTo('getAgentOrderList').map(({ page }) => page)
  // Only requests after this point count, since both pages were already asked for once.
  const before = asked().length
  // The second page doesn't wait for the first.
  pages[1] = new Promise(() => undefined)
  const ways = [...screen.page.querySelectorAll('article button')]
  // The last such button belongs to DD311, on the second page.
  ways.findLast(({ textContent }) => textContent.trim() === '关闭订单')?.dispatchEvent(new Event('click'))
  const question = await vi.waitUntil(() => modals.at(-1))
  question.answer(true)
  // Both pages are asked for again, in whichever order. The first never answers, so a second page
  // that waited for it would not be asked for.
  await expect.poll(() => asked().slice(before)).toEqual(expect.arrayContaining(['1', '2']))
  // The first page is still open at this point, so the list can't have been emptied for the
  // reload.
  expect(screen.text()).toContain('DD311')
})

// The index counts from 0: 1 is DD62, an ordinary order, and 2 is DD63, whose order_type 2 leads
// to the other screen. DD61 is never tapped, so opening the first order regardless would fail.
test.each([
  [1, '/copyPage/order/detail/detail', '62'],
  [2, '/copyPage/order/detail_pickup/detail_pickup', '63'],
])('a tap on the order %i of a customer opens the details of its kind', async (index, path, order_id) => {
  const list = [order(61, '1.00'), order(62, '2.00'), { ...order(63, '3.00'), order_type: 2 }]
  const answers = { getAgentOrderList: { list, page_count: 1 } }
  const screen = openScreen(List, '/tosubcontract/customerorder/list/list', answers)
  await screen.shows('DD63')
  // Only those that wait for payment can be ticked.
  expect(screen.page.querySelectorAll('[type=checkbox]')).toHaveLength(0)
  screen.page.querySelectorAll<HTMLElement>('.order-card__goods')[index]?.click()
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { order_id } })
})

// `left` holds the orders that the list still has after the refusal. If DD71 is gone, the screen
// says that its tick was removed. If both are left, nothing was removed and the shop's own message
// stays.
test.each([
  ['one of them is paid already', [72], '部分订单已支付，已取消选择', ['选择订单 DD72']],
  ['the shop can’t take payments', [71, 72], '部分订单已支付', ['选择订单 DD71', '选择订单 DD72']],
])(
  'of orders that can’t be paid together because %s, those that are left stay ticked',
  async (_, left, title, names) => {
    onTestFinished(() => localStorage.clear())
    const answers = {
      getAgentOrderList: { list: [order(71, '1.00'), order(72, '2.00')], page_count: 1 },
      'pay/type': { pay_type: 'wechatpay' },
      'order/pay': { code: -1, message: '部分订单已支付' },
    }
    const address = '/tosubcontract/customerorder/list/list?status=waitpay'
    const { tap, page, sentTo } = openScreen(withPopups(List), address, answers)
    for (const name of ['选择订单 DD71', '选择订单 DD72', '合并付款']) await tap(name)
    // Set before the payment is confirmed, so the reload after the refusal finds it. The amounts
    // stay as they were: 71 gives 1.00 and 72 gives 2.00.
    answers.getAgentOrderList.list = left.map((id) => order(id, `${id - 70}.00`))
    // The notice is shared between tests, and an old title must not be taken for the new one.
    notice.title = ''
    await tap('确认支付')
    // A second request shows that the refusal made the list load again.
    await expect.poll(() => sentTo('getAgentOrderList').length).toBeGreaterThan(1)
    await expect.poll(() => notice.title).toBe(title)
    // Another message would follow once the list has loaded.
    await wait(50)
    expect(notice.title).toBe(title)
    const ticked = [...page.querySelectorAll<HTMLInputElement>('input:checked')].map(
      ({ ariaLabel }) => ariaLabel,
    )
    expect(ticked).toEqual(names)
  },
)

test('a salesman can look for the orders between two days of earlier years', async () => {
  // Only `Date` is replaced, so the timers behind polls and waits keep running. The time has no
  // zone and is read as local, which gives 5 March everywhere.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const address = '/tosubcontract/customerorder/list/list'
  const { tap, shows, sentTo } = openScreen(List, address, {
    getAgentOrderList: { list: [order(95, '1.00')] },
  })
  await shows('DD95')
  await tap('筛选')
  for (const [name, year] of [
    ['开始时间', '2024'],
    ['结束时间', '2025'],
  ] as const) {
    await tap(`${name} 点击选择`)
    await tap(year)
    await tap('确定')
    // Only the year was chosen, so month and day are still those of today: 2024 becomes
    // 2024-03-05.
    await shows(`${name} ${year}-03-05`)
  }
  // The taps on 确定 before this one each confirmed a day. This one applies the filter.
  await tap('确定')
  await expect
    .poll(() => sentTo('getAgentOrderList').at(-1))
    .toMatchObject({ start_time: '2024-03-05', end_time: '2025-03-05' })
})

test('orders that were ticked before the list was filtered aren’t paid with those that it shows', async () => {
  const lines = [
    { order_goods_id: 1, sku_name: '口罩', num: 2, price: '5.00', attr: { attr_factory: '示例药业' } },
  ]
  const customer = { erp_uid: '8001', nickname: '济仁诊所', goods_num: 2, order_goods: lines }
  const answers = {
    getAgentOrderList: { list: [{ ...order(81, '1.00'), ...customer }, order(82, '2.00')], page_count: 1 },
  }
  const address = '/tosubcontract/customerorder/list/list?status=waitpay'
  const { tap, enter, shows, sentTo, text, page } = openScreen(List, address, answers)
  // The goods have a factory but no other attributes, so 规格 and 效期 are followed by nothing.
  const goods = '口罩 厂家：示例药业 规格：效期： ￥5.00 ×2 共2件商品 实付款：￥1.00'
  await shows(`订单号：DD81 待付款 ${goods} 关闭订单 支付 ERPID：8001 客户：济仁诊所`)
  await tap('选择订单 DD81')
  await shows('合并付款')
  await tap('筛选')
  // Each field gets the length of its own label, 10, 7 and 3, so values that end up in the wrong
  // request field are noticed.
  for (const name of ['ERPID/CODE', '客户名称/电话', '订单号']) await enter(name, `${name.length}`)
  await tap('确定')
  // Days that weren't chosen are sent as empty strings.
  const filter = { erpUidCode: '10', nicknameMobile: '7', order_no: '3', start_time: '', end_time: '' }
  await expect
    .poll(() => sentTo('getAgentOrderList').at(-1))
    .toMatchObject({
      order_status: 'waitpay',
      ...filter,
    })
  await expect.poll(text).not.toContain('合并付款')
  // DD81 is in the filtered answer too, so its box is drawn again and has to be empty.
  expect(page.querySelectorAll('input:checked')).toHaveLength(0)
})
