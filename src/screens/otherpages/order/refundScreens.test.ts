/*
 * Takes the three refund screens, the application, the list and the details, from a customer's
 * taps to the requests and the screen that follows. `openScreen` mounts one screen with replies by
 * request address; a test in which the shop's state changes edits the `answers` object before the
 * tap that makes the screen ask again. Moving on changes `topScreen` while the mounted page stays
 * in place, so a test can go on tapping it afterwards. `refundData` is what an application starts
 * from, and `applied` a refund under way that tests vary by a few fields.
 */
import { nextTick, type Component } from 'vue'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { noOrder } from '@/features/orders/contract'
import { refundInfo } from '@/features/orders/useOrderOperations'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { handleBack, topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { ctrl } from '@/services/ctrl'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import Activist from './activist/activist.vue'
import Refund from './refund/refund.vue'
import RefundDetail from './refund_detail/refund_detail.vue'

// `ctrl` and the storage are shared by the tests here, so the switch for several lines and any
// kept entries are reset after each test, also after a failed one.
beforeEach(() => {
  onTestFinished(() => {
    ctrl.YJTK = false
    localStorage.clear()
    sessionStorage.clear()
  })
})

/**
 * `refund_type` lists the ways that the customer can choose from, 1 without sending the goods back
 * and 2 with it. `real_goods_money` is 28.50 for 3 pieces at 10.00, so a sum taken from price and
 * number would be noticed.
 */
const refundData = {
  refund_type: [1, 2],
  refund_reason_type: ['质量问题', '发错货'],
  order_goods_info: {
    order_goods_id: 2,
    sku_name: '手套',
    goods_attr: { attr_factory: '青陌药业', attr_specs: '大号' },
    price: '10.00',
    real_goods_money: '28.50',
    num: 3,
  },
}

test('a customer asks for the money of a line, with the reason chosen last', async () => {
  const { page, shows, tap, enter, control, sentTo } = openScreen(
    Refund,
    '/otherpages/order/refund/refund?order_goods_id=2',
    {
      'orderrefund/refundData': refundData,
      'orderrefund/refund': { code: 0, data: {} },
      'orderrefund/lists': { list: [{ order_goods_id: 2 }, { order_goods_id: 9 }] },
    },
  )
  await shows('手套 厂家： 青陌药业 规格： 大号 单价： ￥10.00 实付： ￥28.50 退款无需退货')
  await tap('退货退款 已收到货，需退还收到的货物')
  await shows('退款原因： 请选择 退款金额： ￥28.50')
  // No reason is chosen yet, so this tap ends in a notice before the shop is asked.
  await tap('提交')
  await expect.poll(() => notice.title).toBe('请选择退款原因')
  await tap('退款原因：')
  const reasons = () => [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  await expect.poll(() => reasons().length).toBe(2)
  // Both reasons are tapped in turn, and the later one, 发错货, has to be the one that is sent.
  for (const reason of reasons()) reason.click()
  await tap('确定')
  await enter('退款说明', '型号不符')
  await tap('提交')
  // The fields arrive as strings, hence '2' for the number 2. A single request in the list also
  // shows that the first tap sent nothing.
  await expect
    .poll(() => sentTo('orderrefund/refund'))
    .toMatchObject([
      { order_goods_id: '2', refund_type: '2', refund_reason: '发错货', refund_remark: '型号不符' },
    ])
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/order/activist/activist')
  // A customer who comes back can't send it again.
  expect(await control('已提交')).toHaveProperty('disabled', true)
})

test('goods that weren’t sent can’t be sent back', async () => {
  const { page, shows, tap, text, sentTo } = openScreen(
    Refund,
    '/otherpages/order/refund/refund?order_goods_id=2',
    { 'orderrefund/refundData': { ...refundData, refund_type: [1] } },
  )
  await shows('退款无需退货')
  expect(text()).not.toContain('退货退款')
  await tap('退款无需退货 没收到货，或与卖家协商同意无需退货只退款')
  await tap('退款原因：')
  await expect.poll(() => page.querySelectorAll('[role=radio]').length).toBe(2)
  page.querySelector<HTMLElement>('[role=radio]')?.click()
  await tap('提交')
  const sent = { refund_type: '1', refund_reason: '质量问题' }
  await expect.poll(() => sentTo('orderrefund/refund')).toMatchObject([sent])
})

test('of several lines, only the chosen units go back, and the sum follows each change', async () => {
  // Both the switch and `refundInfo` have to be set before the screen opens, because it reads them
  // once while it's being set up and then empties `refundInfo`.
  ctrl.YJTK = true
  const order_goods = [
    { order_goods_id: 1, sku_name: '口罩', num: 2, price: '5.00', real_goods_money: '10.00' },
    { order_goods_id: 2, sku_name: '手套', num: 3, price: '10.00', real_goods_money: '28.50' },
  ]
  refundInfo.set(readAs({ order_id: 31, pay_money: '38.50', order_goods }, noOrder))
  const answers: Parameters<typeof openScreen>[2] = {
    'orderrefund/refundData': refundData,
    'orderrefund/calculateRefund': { code: 0, data: '9.50' },
  }
  const { page, shows, tap, sentTo } = openScreen(Refund, '/otherpages/order/refund/refund?type=1', answers)
  await shows('口罩 厂家： 暂无 规格： 暂无 数量： 2 单价： ￥5.00 实付： ￥10.00')
  await shows('总支付金额 ￥38.50')
  const steppers = () => [...page.querySelectorAll('.quantity-stepper')]
  const counts = () => steppers().map((stepper) => stepper.querySelector('input')?.value)
  // For each line, the button for less and then the one for more.
  const disabled = () =>
    steppers().map((stepper) => [...stepper.querySelectorAll('button')].map((button) => button.disabled))
  async function step(index: number, name: string) {
    steppers()[index]?.querySelector<HTMLElement>(`[aria-label=${name}]`)?.click()
    await nextTick()
  }
  const asked = () => JSON.parse(sentTo('orderrefund/calculateRefund').at(-1)?.refund_goods ?? '[]')

  expect(disabled()).toEqual([
    [true, false],
    [true, false],
  ])
  await step(1, '增加')
  await expect.poll(asked).toEqual([{ order_goods_id: 2, refund_num: 1 }])
  await tap('退款无需退货 没收到货，或与卖家协商同意无需退货只退款')
  await shows('退款金额： ￥9.50')
  // The new sum must be ready before the steps, as a change of units asks for it at once.
  answers['orderrefund/calculateRefund'] = { code: 0, data: '19.50' }
  await step(0, '增加')
  await step(0, '增加')
  await expect.poll(counts).toEqual(['2', '1'])
  await shows('退款金额： ￥19.50')
  expect(disabled()).toEqual([
    [false, true],
    [false, false],
  ])
  answers['orderrefund/calculateRefund'] = { code: 0, data: '0.00' }
  for (const index of [0, 0, 1]) await step(index, '减少')
  await shows('退款金额： ￥0.00')
  expect(asked()).toEqual([])
})

const applied = {
  order_id: 31,
  order_goods_id: 2,
  order_no: 'DD31',
  sku_id: 80,
  sku_name: '手套',
  num: 3,
  refund_num: 2,
  price: '10.00',
  refund_status: 1,
  refund_status_name: '等待卖家处理',
  refund_apply_money: '28.50',
  refund_action: [{ event: 'orderRefundCancel', title: '撤销申请' }],
}

// The row for state 3 also covers missing facts, which have marks of their own: `-` for the
// validity and 无 for the scope.
test.each([
  [1, '等待卖家处理 如果商家拒绝，你可重新发起申请 如果商家同意，将通过申请并退款给你 协商记录'],
  [4, '等待买家退货 协商记录 退货地址 收货人： 陈师傅 联系方式： 400 退货地址： 物流园 复制 退款信息'],
  [
    5,
    '等待卖家收货 如果商家确认收货将会退款给你 如果商家拒绝收货，该次退款将会关闭，你可以重新发起退款 协商记录 退款信息',
  ],
  [3, '已退款 协商记录 退款信息 手套 - 数量：2 效期：- 经营范围：无 退款方式：'],
])('the details of a refund in state %i say what may follow', async (refund_status, text) => {
  const names: Partial<Record<number, string>> = {
    1: '等待卖家处理',
    4: '等待买家退货',
    5: '等待卖家收货',
    3: '已退款',
  }
  // The shop's address goes into the replies for all four states, though only the text expected
  // for state 4, where the goods have to be sent, names it.
  const shop = { shop_contacts: '陈师傅', shop_mobile: '400', shop_address: '物流园' }
  const { shows } = openScreen(
    RefundDetail,
    '/otherpages/order/refund_detail/refund_detail?order_goods_id=2',
    {
      'orderrefund/detail': { ...applied, ...shop, refund_status, refund_status_name: names[refund_status] },
    },
  )
  await shows(text)
})

test('a link to the waybill of goods that are on their way leads to their refund', async () => {
  // `action=returngoods` asks for the form for the waybill, but the reply in state 5 has no
  // `orderRefundDelivery` among its actions, so the details are shown.
  const address = '/otherpages/order/refund_detail/refund_detail?order_goods_id=2&action=returngoods'
  const { shows } = openScreen(RefundDetail, address, {
    'orderrefund/detail': { ...applied, refund_status: 5, refund_status_name: '等待卖家收货' },
  })
  await shows('等待卖家收货')
})

test('a tap on the goods of a refund opens them', async () => {
  const { tap } = openScreen(RefundDetail, '/otherpages/order/refund_detail/refund_detail?order_goods_id=2', {
    'orderrefund/detail': applied,
  })
  await tap('手套')
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '80' } })
})

test.each<[string, Component, string]>([
  ['its details', RefundDetail, '/otherpages/order/refund_detail/refund_detail?order_goods_id=2'],
  ['the list of refunds', Activist, '/otherpages/order/activist/activist'],
])('a customer can ask again for a refused refund, from %s', async (_, screen, address) => {
  const refund_action = [{ event: 'orderRefundAsk', title: '重新申请' }]
  const refused = { ...applied, refund_status: -1, refund_action }
  const { tap } = openScreen(screen, address, {
    'orderrefund/detail': refused,
    'orderrefund/lists': { list: [refused], page_count: 1 },
  })
  await tap('重新申请')
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/order/refund/refund',
    query: { order_goods_id: '2' },
  })
})

test('a customer says how the goods were sent back, and then sees what follows', async () => {
  const refund_action = [{ event: 'orderRefundDelivery', title: '填写物流' }]
  const answers: Parameters<typeof openScreen>[2] = {
    'orderrefund/detail': { ...applied, refund_status: 4, refund_status_name: '等待买家退货', refund_action },
    'orderrefund/delivery': { code: 0, data: {} },
  }
  const address = '/otherpages/order/refund_detail/refund_detail?order_goods_id=2'
  const { shows, tap, enter, sentTo } = openScreen(RefundDetail, address, answers)
  await tap('填写物流')
  // Sent empty, the form names a missing field and no request goes out.
  await tap('提交')
  await shows('请输入物流公司')
  await enter('物流公司', '甲快递')
  await enter('物流单号', 'SL1')
  await enter('物流说明', '放驿站')
  // The refund moves on to state 5 before the form is sent, so that the load after it finds the
  // new state and the action gone.
  answers['orderrefund/detail'] = {
    ...applied,
    refund_status: 5,
    refund_status_name: '等待卖家收货',
    refund_action: [],
  }
  await tap('提交')
  await shows('等待卖家收货 如果商家确认收货将会退款给你')
  expect(sentTo('orderrefund/delivery')).toMatchObject([
    {
      order_goods_id: '2',
      refund_delivery_name: '甲快递',
      refund_delivery_no: 'SL1',
      refund_delivery_remark: '放驿站',
    },
  ])
})

test('a customer who withdraws a refund gets back to the orders', async () => {
  const { tap, sentTo } = openScreen(
    RefundDetail,
    '/otherpages/order/refund_detail/refund_detail?order_goods_id=2',
    { 'orderrefund/detail': applied, 'orderrefund/cancel': { code: 0, data: {} } },
  )
  await tap('撤销申请')
  const question = await nextQuestion()
  question.answer(true)
  await expect.poll(() => topScreen.value.path).toBe('/pages/order/list/list')
  expect(sentTo('orderrefund/cancel')).toMatchObject([{ order_goods_id: '2' }])
})

test('in the list of refunds, each button is for its own refund', async () => {
  // Both refunds can be withdrawn, so a button bound to the wrong card would send `order_goods_id`
  // 2 instead of 3.
  const refund_action = [...applied.refund_action, { event: 'orderRefundDelivery', title: '填写物流' }]
  const other = { ...applied, order_goods_id: 3, order_no: 'DD32', sku_name: '口罩', refund_action }
  const answers: Parameters<typeof openScreen>[2] = {
    'orderrefund/lists': { list: [applied, other], page_count: 1 },
    'orderrefund/cancel': { code: 0, data: {} },
  }
  const { page, shows, sentTo } = openScreen(Activist, '/otherpages/order/activist/activist', answers)
  await shows('DD32')
  // Taps the last button of that name, which belongs to the second refund. `button:enabled` passes
  // over blocked buttons, so the helper waits until one can be tapped.
  async function tapLast(name: string) {
    const buttons = () => [...page.querySelectorAll<HTMLElement>('button:enabled')]
    const find = () => buttons().findLast(({ textContent }) => textContent.trim() === name)
    ;(await vi.waitUntil(find, { timeout: 10_000 })).click()
  }
  await tapLast('撤销申请')
  const question = await nextQuestion()
  // The spread keeps its actions, so 填写物流 can still be tapped after the withdrawal.
  const withdrawn = { ...other, refund_status: -1 }
  // Set before the answer, so that the load after the cancellation finds the refund withdrawn.
  answers['orderrefund/lists'] = { list: [applied, withdrawn], page_count: 1 }
  question.answer(true)
  await expect.poll(() => sentTo('orderrefund/cancel')).toMatchObject([{ order_goods_id: '3' }])
  await shows('订单号：DD32 退款失败')
  const path = '/otherpages/order/refund_detail/refund_detail'
  await tapLast('填写物流')
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path,
      query: { order_goods_id: '3', action: 'returngoods' },
    })
  await tapLast('查看详情')
  // `toEqual` makes sure that `action` isn't carried along from the tap before.
  await expect.poll(() => topScreen.value.query).toEqual({ order_goods_id: '3' })
})

test('a customer who withdraws a refund far down in the list stays there', async () => {
  // The 14 refunds fill a page of 10 and a second one of 4.
  const refunds = Array.from({ length: 14 }, (_, place) => ({ ...applied, order_goods_id: place + 1 }))
  const pages: Partial<Record<string, object>> = {
    1: { list: refunds.slice(0, 10) },
    2: { list: refunds.slice(10) },
  }
  // A page without an entry gets a promise that stays pending, like a reply that is still on its
  // way.
  const { page, sentTo, tap } = openScreen(Activist, '/otherpages/order/activist/activist', {
    'orderrefund/lists': (fields) => pages[fields.page ?? ''] ?? new Promise<object>(() => undefined),
    'orderrefund/cancel': { code: 0, data: {} },
  })
  const cards = () => page.querySelectorAll('article').length
  await expect.poll(cards).toBe(14)
  // The second page arrives late.
  delete pages[2]
  await tap('撤销申请')
  const question = await nextQuestion()
  question.answer(true)
  // The second request for page 2 shows that the list is being loaded again. Its reply is still
  // pending, and the 14 cards must be there all the same, or the customer would lose their place.
  await expect.poll(() => sentTo('orderrefund/lists').filter((fields) => fields.page === '2')).toHaveLength(2)
  expect(cards()).toBe(14)
})

test('the waybill number that a customer has typed stays while the customer looks at the refund again', async () => {
  const refund_action = [{ event: 'orderRefundDelivery', title: '填写物流' }]
  const { shows, tap, enter, control } = openScreen(
    RefundDetail,
    '/otherpages/order/refund_detail/refund_detail?order_goods_id=2',
    { 'orderrefund/detail': { ...applied, refund_status: 4, refund_action } },
  )
  await tap('填写物流')
  await enter('物流单号', 'SL1')
  // Going back closes the form, not the screen, and the typed number has to outlast that.
  handleBack()
  await shows('等待卖家处理 协商记录')
  await tap('填写物流')
  expect(await control('物流单号')).toHaveProperty('value', 'SL1')
})

test('a customer who contacts the shop about a refund gets to a chat about that order', async () => {
  const { addonIsExit } = appState
  appState.addonIsExit = { servicer: 1 }
  onTestFinished(() => void (appState.addonIsExit = addonIsExit))
  const refund_log_list = [{ action_way: 1, action: '申请退款' }]
  const { shows, tap } = openScreen(
    RefundDetail,
    '/otherpages/order/refund_detail/refund_detail?order_goods_id=2',
    { 'orderrefund/detail': { ...applied, refund_log_list }, 'config/servicer': { system: 1 } },
  )
  await tap('协商记录')
  await shows('申请退款')
  await tap('联系客服')
  expect(topScreen.value).toMatchObject({ path: '/otherpages/chat/room/room', query: { order_id: '31' } })
  await tap('返回详情')
  await shows('协商记录 退款信息')
})

test('a salesman who asks for a customer’s refund gets to that refund, as the list only has the salesman’s own', async () => {
  const { page, tap } = openScreen(Refund, '/otherpages/order/refund/refund?order_goods_id=2', {
    'orderrefund/refundData': refundData,
    'orderrefund/refund': { code: 0, data: {} },
    'orderrefund/lists': { list: [{ order_goods_id: 9 }] },
    'orderrefund/detail': applied,
  })
  await tap('退款无需退货 没收到货，或与卖家协商同意无需退货只退款')
  await tap('退款原因：')
  await expect.poll(() => page.querySelectorAll('[role=radio]').length).toBe(2)
  page.querySelector<HTMLElement>('[role=radio]')?.click()
  await tap('提交')
  const path = '/otherpages/order/refund_detail/refund_detail'
  await expect.poll(() => topScreen.value).toMatchObject({ path, query: { order_goods_id: '2' } })
})
