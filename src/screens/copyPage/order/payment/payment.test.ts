/*
 * Runs the whole checkout screen against a simulated shop, from the first proposal to the payment.
 * open sets up the replies and returns helpers that tap, type, wait for text and list the requests
 * sent. The simulated calculation answers from the latest request, so the expected sums follow
 * from what the page really sent. A test changes later replies through answers, and often calls
 * comeBack to make the screen load them. Most steps are asynchronous, so the tests wait for a text
 * or a request before they go on.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { lastDelivery } from '@/features/checkout/delivery/delivery'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { endPayment } from '@/features/payment/paymentsUnderWay'
import { notice } from '@/platform/dialogs/dialogs'
import { back, push, topScreen } from '@/platform/screens'
import { formatCents } from '@/services/money'
import { endLogin } from '@/services/session'
import { nextQuestion } from '@tests/nextQuestion'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Payment from './payment.vue'

/**
 * Express delivery comes first and is therefore chosen at the start. The stores have a name but
 * neither address nor hours.
 */
const ways = [
  { name: 'express', title: '快递配送' },
  {
    name: 'store',
    title: '门店自提',
    store_list: [1, 2].map((store_id) => ({ store_id, store_name: `${store_id}店` })),
  },
]
const coupon_list = [
  { coupon_id: 7, coupon_name: '满减券', money: '30.00', type: 'reward' },
  { coupon_id: 4, coupon_name: '新客券', money: '5.00', type: 'reward' },
]
/**
 * The lines cost 12 times 5.00 and 2 times 20.00, which makes the 100.00 that priced starts from,
 * and they have 14 pieces.
 */
const proposal = {
  pay_money: '100.00',
  member_address: { name: '王敏', mobile: '13800000101', full_address: '甲市', address: '三路 3 号' },
  member_account: { balance_total: '60.00', mobile: '13800000101' },
  recommend_member_card: {
    level_name: '铂金卡',
    discount_money: '12.5',
    charge_rule: { month: '19.00', year: '99.00' },
  },
  invoices: { invoice_status: 1, invoice_status_two: 1 },
  shop_goods_list: {
    express_type: ways,
    coupon_list,
    max_usable_point: 200,
    goods_list: [
      { sku_id: 70, sku_name: '口罩', num: 12, price: '5.00' },
      { sku_id: 71, sku_name: '手套', num: 2, price: '20.00' },
    ],
  },
}

/** What the shop calculates for these choices. */
function priced({
  delivery = '{}',
  coupon = '{}',
  is_point,
  is_open_card,
  is_balance,
}: Record<string, string> = {}) {
  // The choices arrive as form fields: the delivery and the coupon as JSON, the switches as the
  // texts 1 and 0. The sums are in cents. The card costs 19.00 whatever its term, so changing the
  // term doesn't change the total.
  const cents = {
    coupon: Number(JSON.parse(coupon).coupon_money ?? 0) * 100,
    delivery: JSON.parse(delivery).delivery_type === 'express' ? 800 : 0,
    point: is_point === '1' ? 200 : 0,
    card: is_open_card === '1' ? 1900 : 0,
  }
  // At the start, the first coupon, express delivery and points apply: 100.00 − 30.00 + 8.00 −
  // 2.00 = 76.00. Most tests wait for this sum as the sign that the checkout is ready.
  const sum = 10000 - cents.coupon + cents.delivery - cents.point + cents.card
  // The balance covers 60.00 at most and lowers just pay_money; order_money stays as it is.
  const balance = is_balance === '1' ? 6000 : 0
  return {
    goods_money: '100.00',
    coupon_money: formatCents(cents.coupon),
    delivery_money: formatCents(cents.delivery),
    point_money: formatCents(cents.point),
    member_card_money: formatCents(cents.card),
    order_money: formatCents(sum),
    balance_money: formatCents(balance),
    pay_money: formatCents(sum - balance),
  }
}

beforeEach(() => {
  // The checkout takes what to order from this seed, so it must be there before the screen opens.
  orderSeeds.orderCreateData.set({ cart_ids: '5,6' })
  // The last delivery and the storage outlive a screen. Without this, the choices of one test
  // would become the defaults of the next.
  onTestFinished(() => {
    lastDelivery.remove()
    localStorage.clear()
    sessionStorage.clear()
  })
})

/**
 * The changes are spread over the proposal, so a code of -1 among them turns the reply into a
 * refusal. A staff_type of 1 makes the user a salesman, and a balance_show of 0 hides the balance.
 */
function open(
  changes: object = {},
  staff_type = 0,
  payTypes: object = { pay_type: 'wechatpay,alipay' },
  balance_show = 1,
) {
  const answers: Parameters<typeof openScreen>[2] = {
    'ordercreate/payment': { ...proposal, ...changes },
    'order/getSettlementType': [
      { id: 1, name: '在线支付', is_pay: 1 },
      { id: 18, name: '货到付款', is_pay: 0 },
    ],
    'ordercreate/verifyarea': { code: 0, data: {} },
    'order/lists': { list: [] },
    'pay/type': payTypes,
    'pay/getBalanceConfig': { balance_show },
    'member/info': { member_id: 7, staff_type },
    'salesmanAgent/getAgent': { cusMember: { username: 'jiren', nickname: '济仁诊所' } },
  }
  const opened = openScreen(withPopups(Payment), '/copyPage/order/payment/payment', answers)
  // The getter needs sentTo, which exists once openScreen has returned. It is configurable so that
  // a test can put a fixed or delayed reply in its place.
  Object.defineProperty(answers, 'ordercreate/calculate', {
    enumerable: true,
    configurable: true,
    get: () => priced(opened.sentTo('ordercreate/calculate').at(-1)),
  })
  return { ...opened, answers }
}

test('the sum of an order follows each choice of its customer, and each choice that is taken back', async () => {
  notice.title = ''
  // The sum goes from 76.00 to 68.00 without freight, 70.00 without points, 89.00 with the card
  // and 114.00 with the coupon of 5.00. Taking back the store, the points and the card then gives
  // 114.00 + 8.00 − 2.00 − 19.00 = 101.00.
  const { shows, tap, sentTo, page } = open()
  await shows('发票 无 普票 共14件 合计：￥76.00 提交订单')
  await shows('优惠券减￥30.00 运费+￥8.00 积分抵扣-￥2.00')
  await tap('门店自提')
  await shows('合计：￥68.00')
  page.querySelector<HTMLElement>('[role=switch]')?.click()
  await shows('合计：￥70.00')
  // The customer's own choices are no news.
  expect(notice.title).not.toContain('订单有变化')
  await tap('开通铂金卡 本单预计可省12.50元')
  await shows('合计：￥89.00')
  await tap('年卡 ￥99/年')
  // The term doesn't change the sum in this simulation, so the request is what shows that it was
  // sent.
  await expect
    .poll(() => sentTo('ordercreate/calculate').at(-1))
    .toMatchObject({
      cart_ids: '5,6',
      is_open_card: '1',
      member_card_unit: 'year',
      is_point: '0',
    })
  await tap('优惠券 已使用优惠券，优惠￥30.00')
  await tap('新客券')
  await tap('确定')
  await shows('合计：￥114.00')
  await tap('快递配送')
  page.querySelector<HTMLElement>('[role=switch]')?.click()
  await tap('开通铂金卡 本单预计可省12.50元')
  await shows('合计：￥101.00')
})

test('the sums of an order only show once the shop has calculated them', async () => {
  const { answers, page, shows, text } = open()
  let arrive = () => {}
  // The promise holds the calculation back until arrive is called. Its executor runs at once, so
  // arrive is already the real function in the next line.
  const calculated = new Promise<object>((resolve) => (arrive = () => resolve(priced())))
  Object.defineProperty(answers, 'ordercreate/calculate', { value: calculated })
  await shows('共14件 提交订单')
  const isHidden = () => page.querySelector('.checkout-money')?.getAttribute('aria-busy')
  // The pieces are known from the proposal, but no total may be shown yet, and the block for the
  // money is marked as busy.
  expect([isHidden(), text().includes('合计')]).toEqual(['true', false])
  arrive()
  await shows('合计：￥100.00')
  expect(isHidden()).toBe('false')
})

test('an order below the shop’s minimum can be submitted as soon as it costs enough', async () => {
  // With the coupon the order costs 76.00 and is below the minimum. Tapping the ticked coupon
  // takes it back, and 106.00 is enough.
  const { shows, tap, control } = open({ min_buy_money: '90.00' })
  await shows('合计：￥76.00(订单不得小于90.00元)')
  expect(await control('提交订单')).toHaveProperty('disabled', true)
  await tap('优惠券 已使用优惠券，优惠￥30.00')
  await tap('满减券')
  await tap('确定')
  await shows('不使用优惠券')
  await shows('共14件 合计：￥106.00 提交订单')
  expect(await control('提交订单')).toHaveProperty('disabled', false)
})

test('what is left to pay follows the balance, and the chosen way to pay is marked', async () => {
  const { shows, tap, sentTo, page } = open()
  await shows('合计：￥76.00')
  await tap('提交订单')
  await shows('支付金额76.00元 余额抵扣 可用¥60.00 微微信支付 支支付宝支付 确认支付')
  const balance = () => page.querySelector<HTMLElement>('[aria-label=余额抵扣]')
  const isOn = () => balance()?.getAttribute('aria-checked')
  balance()?.click()
  await shows('支付金额16.00元 余额抵扣 可用¥60.00')
  await expect.poll(isOn).toBe('true')
  // The buttons are looked up anew each time, so the checks see the state after the latest update.
  const ways = () => [...page.querySelectorAll<HTMLElement>('.payment [role=radio]')]
  const marked = () => ways().map((way) => way.getAttribute('aria-checked'))
  expect(marked()).toEqual(['true', 'false'])
  ways()[1]?.click()
  await expect.poll(marked).toEqual(['false', 'true'])
  balance()?.click()
  await shows('支付金额76.00元')
  await expect.poll(isOn).toBe('false')
  // A customer who closes the popup no longer pays by the balance.
  balance()?.click()
  // The lower sum must have arrived before the popup is closed. Otherwise the last request could
  // still be an earlier one with is_balance at 0, and the next check would pass without proof.
  await shows('支付金额16.00元')
  page.querySelector<HTMLElement>('.prompt-popup [aria-label=关闭]')?.click()
  await expect.poll(() => sentTo('ordercreate/calculate').at(-1)).toMatchObject({ is_balance: '0' })
  await shows('合计：￥76.00')
})

test.each([
  [18, {}],
  [1, { status: 'waitpay' }],
])('an order that is settled by %i outside the app leads to the orders with %o', async (id, query) => {
  const { answers, shows, tap, sentTo, comeBack } = open()
  await shows('合计：￥76.00')
  // The new settlement type has is_pay at 0, so submitting makes the order without a payment
  // popup. The replies take effect when the screen loads them again on coming back.
  Object.assign(answers, {
    'order/getSettlementType': [{ id, name: '月结', is_pay: 0 }],
    'ordercreate/create': { code: 0, data: 'T97' },
  })
  await comeBack()
  await shows('月结')
  // Counted before the order is submitted, since opening the screen may already have asked for the
  // number.
  const counted = sentTo('cart/count').length
  await tap('提交订单')
  await expect.poll(() => topScreen.value.path).toBe('/pages/order/list/list')
  expect(topScreen.value.query).toEqual(query)
  expect(notice.title).toBe('交易成功')
  // The number at the cart follows.
  expect(sentTo('cart/count').length).toBeGreaterThan(counted)
})

test('after an order, a list of orders that was open below opens anew, so that the order is visible', async () => {
  push({ path: '/pages/order/list/list', query: {} })
  const below = topScreen.value.id
  const { answers, shows, tap, page } = open()
  Object.assign(answers, { 'ordercreate/create': { code: 0, data: 'T96' } })
  await shows('合计：￥76.00')
  const ways = () => [...page.querySelectorAll<HTMLElement>('[role=radio]')]
  ways()
    .find(({ textContent }) => textContent === '货到付款')
    ?.click()
  await tap('提交订单')
  await expect.poll(() => topScreen.value.path).toBe('/pages/order/list/list')
  // The path is the same as that of the list below, so just the id tells a new screen from the old
  // one.
  expect(topScreen.value.id).not.toBe(below)
})

test('all that a customer has chosen and typed goes into the order', async () => {
  const { shows, tap, enter, control, sentTo, page } = open()
  await shows('合计：￥76.00')
  await tap('门店自提')
  // The first tap opens the sheet with the stores, the second picks one in it. The checkout itself
  // names the store without hours, which tells the two texts apart.
  await tap('1店 地址：')
  await tap('2店 营业时间： 地址：')
  await shows('2店 地址：')
  // The sheet is opened again to see that the chosen store is marked in it.
  await tap('2店 地址：')
  const marked = () => page.querySelector('.bottom-sheet [aria-pressed=true]')?.textContent
  await expect.poll(marked).toContain('2店')
  await tap('关闭')
  await enter('预留手机', '13900000102')
  // The message is typed twice, and the later text must replace the earlier one.
  for (const text of ['请尽快', '请周五前送达']) await enter('买家留言', text)
  for (const name of ['货到付款', '普票'])
    [...page.querySelectorAll<HTMLElement>('[role=radio]')]
      .find(({ textContent }) => textContent === name)
      ?.click()
  await shows('合计：￥68.00')
  await tap('提交订单')
  // The array has to match in length too, so the order is made exactly once. For a pickup the
  // address consists of the phone number alone. The nested values are compared as JSON texts,
  // which makes the order of their keys part of the check.
  await expect
    .poll(() => sentTo('ordercreate/create'))
    .toMatchObject([
      {
        cart_ids: '5,6',
        delivery: '{"store_id":2,"delivery_type":"store","delivery_type_name":"门店自提"}',
        member_address: '{"mobile":"13900000102"}',
        coupon: '{"coupon_id":7,"coupon_money":"30.00"}',
        buyer_message: '请周五前送达',
        settle_type_id: '18',
        is_pay: '0',
        receipt_type: '2',
        is_point: '1',
      },
    ])
  // Once it was sent, nothing in it can be changed.
  expect((await control('买家留言')).matches(':disabled')).toBe(true)
})

// Just kind 2 with a yes leads to the form for the address, with the id of the address to
// complete. A no, or kind 1 whatever the answer, leads back to the cart.
test.each([
  [2, true, '/otherpages/member/address_edit/address_edit', { id: '12' }],
  [2, false, '/pages/goods/cart/cart', {}],
  [1, true, '/pages/goods/cart/cart', {}],
])(
  'an incomplete address of kind %i, after the answer %s, leads to %s',
  async (kind, agrees, path, query) => {
    const member_address = { ...proposal.member_address, id: 12 }
    open({ member_address, address_perfect: kind, address_perfect_text: '请补全收货地址' })
    const question = await nextQuestion()
    expect(question.title).toBe('请补全收货地址')
    question.answer(agrees)
    await expect.poll(() => topScreen.value).toMatchObject({ path, query })
  },
)

test('a customer who comes back without having completed the address is asked again', async () => {
  const { comeBack } = open({ address_perfect: 2, address_perfect_text: '请补全收货地址' })
  const question = await nextQuestion()
  question.answer(true)
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/member/address_edit/address_edit')
  back()
  // The reply still says that the address is incomplete, so the question must come up again,
  // though it was answered before.
  await comeBack()
  const again = await nextQuestion()
  expect(again.title).toBe('请补全收货地址')
  again.answer(false)
  await expect.poll(() => topScreen.value.path).toBe('/pages/goods/cart/cart')
})

// The stores and the sum change in the same way in both cases. What differs is the screen the
// customer returns from: after choosing a store a change is expected, after looking at goods it is
// news.
test.each([
  ['has chosen a different store', '/otherpages/index/storelist/storelist', ''],
  ['has looked at the goods', '/pages/goods/detail/detail', '订单有变化，请核对后重新提交'],
])('back at the checkout, a customer who %s only reads of unexpected changes', async (_, path, told) => {
  notice.title = ''
  // The store is put first in the proposal below, so it is the delivery chosen at the start and
  // the sum has no freight: 68.00.
  const [express, store = expect.fail()] = ways
  const shopGoods = (...ids: number[]) => ({
    ...proposal.shop_goods_list,
    express_type: [
      { ...store, store_list: ids.map((store_id) => ({ store_id, store_name: `${store_id}店` })) },
      express,
    ],
  })
  const { answers, shows, comeBack } = open({ shop_goods_list: shopGoods(1, 2) })
  await shows('1店 地址：')
  await shows('合计：￥68.00')
  push({ path, query: {} })
  await nextTick()
  // Stores 1 and 2 are gone, so the chosen one can't be kept and the checkout has to move to store
  // 3.
  answers['ordercreate/payment'] = { ...proposal, shop_goods_list: shopGoods(3) }
  Object.defineProperty(answers, 'ordercreate/calculate', { value: { ...priced(), pay_money: '70.00' } })
  back()
  await comeBack()
  await shows('3店 地址：')
  await shows('合计：￥70.00')
  await expect.poll(() => notice.title).toBe(told)
})

test.each([
  ['快递配送', '1'],
  ['同城配送', '2'],
])('for the delivery "%s", the customer chooses from the address book of type %s', async (way, type) => {
  // Delivery within the city is added here because the usual ways don't contain it. It has its own
  // type of address book.
  const express_type = [...ways, { name: 'local', title: '同城配送' }]
  const { shows, tap } = open({ shop_goods_list: { ...proposal.shop_goods_list, express_type } })
  await tap(way)
  await shows('合计：')
  await tap('王敏 13800000101 甲市 三路 3 号')
  const path = '/otherpages/member/address/address'
  expect(topScreen.value).toMatchObject({ path, query: { type, back: '/copyPage/order/payment/payment' } })
})

test('a tap on a line of an order opens these goods', async () => {
  const { shows, tap } = open()
  await shows('合计：￥76.00')
  await tap('手套')
  expect(topScreen.value).toMatchObject({ path: '/pages/goods/detail/detail', query: { sku_id: '71' } })
})

const changed = '订单有变化，请核对后重新提交'

// A different order of the coupons is no news, and the sum of 76.00 shows that the same coupon
// stays chosen although it is now second. A different phone number or street is news even though
// the sum stays the same.
test.each([
  [
    'the coupons are only sorted differently',
    { shop_goods_list: { coupon_list: [...coupon_list].reverse() } },
    '',
  ],
  ['the phone number is a different one', { member_address: { mobile: '13900000102' } }, changed],
  ['the street is a different one', { member_address: { address: '四路 4 号' } }, changed],
])('a customer who comes back to an order hears of changes: %s', async (_, changes, told) => {
  notice.title = ''
  const { answers, shows, sentTo, comeBack } = open()
  await shows('合计：￥76.00')
  // The empty objects stand in for the part that a case doesn't change.
  const { member_address, shop_goods_list } = { member_address: {}, shop_goods_list: {}, ...changes }
  answers['ordercreate/payment'] = {
    ...proposal,
    member_address: { ...proposal.member_address, ...member_address },
    shop_goods_list: { ...proposal.shop_goods_list, ...shop_goods_list },
  }
  await comeBack()
  // One calculation belongs to the opening and one to the return. Without this wait, the check for
  // an empty notice would pass before the screen had compared anything.
  await expect.poll(() => sentTo('ordercreate/calculate').length).toBe(2)
  await expect.poll(() => notice.title).toBe(told)
  await shows('合计：￥76.00')
})

test('a customer card stays chosen while its price stays the same', async () => {
  const { answers, shows, tap, control, comeBack, sentTo } = open()
  const card = '开通铂金卡 本单预计可省12.50元'
  const isChosen = async () => (await control(card)).getAttribute('aria-pressed')
  await tap(card)
  await tap('年卡 ￥99/年')
  // The card adds its 19.00 to 76.00.
  await shows('合计：￥95.00')
  await comeBack()
  // The second proposal has the same prices, so the card must still be pressed once it has
  // arrived.
  await expect.poll(() => sentTo('ordercreate/payment').length).toBe(2)
  expect(await isChosen()).toBe('true')
  const charge_rule = { month: '29.00', year: '199.00' }
  const recommend_member_card = { ...proposal.recommend_member_card, charge_rule }
  answers['ordercreate/payment'] = { ...proposal, recommend_member_card }
  await comeBack()
  // With new prices the card is dropped and the sum is back at 76.00. Tapped again, it starts at
  // the first term, month, and not at the year chosen before.
  await shows('合计：￥76.00')
  expect(await isChosen()).toBe('false')
  await tap(card)
  await expect.poll(() => sentTo('ordercreate/calculate').at(-1)).toMatchObject({ member_card_unit: 'month' })
})

test('an order isn’t made if the shop has other pieces in it than its customer has seen', async () => {
  const { answers, shows, tap, sentTo } = open()
  Object.assign(answers, { 'ordercreate/create': { code: 0, data: 'T98' } })
  await shows('合计：￥76.00')
  await tap('提交订单')
  await shows('支付金额76.00元')
  const [masks, ...others] = proposal.shop_goods_list.goods_list
  // The reply changes once the popup is open, so the difference first shows up in the calculation
  // made on confirming. The sum is still that of the request; just the pieces differ, 11 and 2
  // instead of 12 and 2.
  Object.defineProperty(answers, 'ordercreate/calculate', {
    get: () => ({
      ...priced(sentTo('ordercreate/calculate').at(-1)),
      shop_goods_list: { goods_list: [{ ...masks, num: 11 }, ...others] },
    }),
  })
  await tap('确认支付')
  await expect.poll(() => notice.title).toBe(changed)
  await shows('共13件')
  // The notice alone wouldn't prove that the order was held back; the missing request does.
  expect(sentTo('ordercreate/create')).toEqual([])
})

test('trade-up goods are added to the pieces and the sum, and go into the order with the answers to the shop’s questions', async () => {
  const offered = {
    goods_id: 9,
    num: 3,
    price: '4.00',
    goods_total: '12.00',
    goods: { goods_name: '创可贴' },
  }
  const sale_control = { view_price: 1, is_member_by: 1 }
  // The line has 12 pieces and the offer needs 5, so the goods can be ticked.
  const get_goods_free = { count: 5, goods_range: 1, getFreeGoods: [{ ...offered, sale_control }] }
  const line = { sku_id: 70, goods_id: 7, sku_name: '口罩', num: 12, price: '5.00', get_goods_free }
  const question = { controller: 'Text', name: '', value: { title: '收货要求' } }
  const { shows, tap, enter, sentTo } = open({
    shop_goods_list: { ...proposal.shop_goods_list, goods_list: [line] },
    system_form: { id: 4, json_data: [question] },
  })
  await shows('共12件 合计：￥76.00')
  await tap('创可贴 单价：￥4.00 数量：3')
  // priced knows nothing of trade-up goods, so the page adds them itself: 100.00 + 12.00 for the
  // goods, 76.00 + 12.00 in all, and 12 + 3 pieces.
  await shows('商品总金额 ￥112.00')
  await shows('共15件 合计：￥88.00')
  await enter('收货要求', '请走北门')
  await tap('提交订单')
  await shows('支付金额88.00元')
  // Each question goes back as the shop sent it, with the answer added as val. The map of trade-up
  // goods uses the goods_id 7 of the line, not its sku_id 70.
  const form_data = JSON.stringify({ form_id: 4, form_data: [{ ...question, val: '请走北门' }] })
  expect(sentTo('ordercreate/verifyarea')).toMatchObject([{ freeGoodsMap: '{"7":[9]}', form_data }])
})

test('of the trade-up goods, only those that are gone leave the order', async () => {
  const offer = (goods_id: number, goods_name: string) => ({
    goods_id,
    num: 1,
    goods_total: `${goods_id}.00`,
    goods: { goods_name },
    sale_control: { view_price: 1, is_member_by: 1 },
  })
  // The three offers cost 4.00, 5.00 and 6.00, so each can be recognised in the sum: 76.00 + 15.00
  // = 91.00.
  const offers = [offer(4, '创可贴'), offer(5, '棉签'), offer(6, '纱布')]
  const shopGoods = (getFreeGoods: object[]) => ({
    ...proposal.shop_goods_list,
    goods_list: [
      { sku_id: 70, goods_id: 7, sku_name: '口罩', num: 12, get_goods_free: { count: 5, getFreeGoods } },
    ],
  })
  const { answers, shows, tap, comeBack } = open({ shop_goods_list: shopGoods(offers) })
  for (const name of ['创可贴', '棉签', '纱布']) await tap(`${name} 单价：￥ 数量：1`)
  await shows('共15件 合计：￥91.00')
  // Just the last offer is left. The question names the two that are gone, and the sum falls to
  // 76.00 + 6.00 = 82.00 with 12 + 1 pieces.
  answers['ordercreate/payment'] = { ...proposal, shop_goods_list: shopGoods(offers.slice(2)) }
  await comeBack()
  const question = await nextQuestion()
  expect(question.content).toBe('“创可贴”、“棉签”已不能换购，已从订单中移除')
  question.answer(true)
  await shows('共13件 合计：￥82.00')
})

test.each([
  [10, true],
  [12, true],
  [1, false],
])(
  'an order that the shop refuses with the code %i needs a different address: %s',
  async (error_code, isForAddress) => {
    const { answers, shows, tap } = open()
    const message = '超出配送范围'
    Object.assign(answers, { 'ordercreate/verifyarea': { code: -1, message, data: { error_code } } })
    await shows('合计：￥76.00')
    await tap('提交订单')
    // Other codes just show the message, while 10 and 12 ask a question that leads to the address
    // book.
    if (!isForAddress) return expect.poll(() => notice.title).toBe(message)
    const question = await nextQuestion()
    expect(question.content).toBe(message)
    question.answer(true)
    await expect.poll(() => topScreen.value.path).toBe('/otherpages/member/address/address')
  },
)

test('goods that aren’t delivered need a phone number instead of an address', async () => {
  const { shows, tap, enter, control, sentTo, text } = open({ is_virtual: 1 })
  await shows('购买虚拟类商品需填写手机号，方便商家与您联系 手机号码')
  // The page has to be complete before the next check, because a text that hasn't arrived yet
  // would be missing for the wrong reason.
  await shows('合计：')
  expect(text()).not.toMatch(/三路|配送方式|运费/)
  expect(await control('手机号码')).toHaveProperty('value', '13800000101')
  // One digit is missing, so the checkout must stop with a notice. The field starts with the
  // number the shop already has.
  await enter('手机号码', '1390000010')
  await tap('提交订单')
  await expect.poll(() => notice.title).toBe('请输入正确的手机号码')
  await enter('手机号码', '13900000102')
  await tap('提交订单')
  await shows('支付金额')
  const member_address = '{"mobile":"13900000102"}'
  expect(sentTo('ordercreate/verifyarea').at(-1)).toMatchObject({ member_address })
  // A second tap does nothing while the popup is open.
  expect(await control('提交订单')).toHaveProperty('disabled', true)
})

test('a customer whose login has ended at the checkout logs in again and gets back to the order', async () => {
  const { shows, comeBack } = open()
  await shows('合计：￥76.00')
  // The login ends while the checkout is open, and the screen notices it on coming back. The path
  // of the checkout goes along, so that the login can lead back to it.
  endLogin()
  await comeBack()
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: '/otherpages/login/login/login',
      query: { back: encodeURIComponent('/copyPage/order/payment/payment') },
    })
})

test('an order can be paid even if the shop doesn’t say how', async () => {
  // The question of how to pay is answered with a refusal. Both providers must then be offered.
  const { shows, tap } = open({}, 0, { code: -1, message: '暂无数据' })
  await shows('合计：￥76.00')
  await tap('提交订单')
  await shows('微微信支付')
  await shows('支支付宝支付 确认支付')
})

test('a checkout without anything to order says so, and leads home', async () => {
  // Removes the seed that beforeEach has set, so the screen opens with nothing to order.
  orderSeeds.orderCreateData.remove()
  notice.title = ''
  const { shows } = open()
  await shows('暂无待结算的商品')
  await expect.poll(() => notice.title).toBe('未获取到创建订单所需数据！')
  await expect.poll(() => topScreen.value.path).toBe('/pages/index/index/index')
})

test('an order names its way of delivery even if there is only one', async () => {
  const express_type = ways.slice(0, 1)
  const { shows } = open({ shop_goods_list: { ...proposal.shop_goods_list, express_type } })
  await shows('王敏 13800000101 甲市 三路 3 号 配送方式 快递配送 提交结算方式 在线支付 货到付款 口罩')
})

test('a shop that takes no balance doesn’t offer it', async () => {
  // The undefined keeps the usual ways to pay, so the balance is the one thing that differs.
  const { shows, tap } = open({}, 0, undefined, 0)
  await shows('合计：￥76.00')
  await tap('提交订单')
  await shows('支付金额76.00元 微微信支付')
})

test('a salesman without a customer finds the way to one at the checkout, and comes back to the order', async () => {
  // The code turns the proposal into a refusal, and its message is shown in place of the order.
  const { answers, shows, tap, comeBack } = open({ code: -1, message: '请先绑定客户' }, 1)
  await shows('请先绑定客户')
  await tap('切换绑定')
  expect(topScreen.value.path).toBe('/tosubcontract/valet/team/team')
  // Replaces the refusal, so the proposal that is loaded on coming back succeeds and names the
  // customer.
  answers['ordercreate/payment'] = { ...proposal, is_agent: 1 }
  back()
  await comeBack()
  await shows('下单客户 济仁诊所')
})

test('a salesman sees for which customer the order is', async () => {
  const { shows } = open({ is_agent: 1 }, 1)
  await shows('下单客户 济仁诊所')
  await shows('合计：￥76.00 代客提交')
})

test('the chosen provider takes the money for the new order, once its customer has confirmed the final sum', async () => {
  const pay = vi.fn(() => Promise.resolve())
  window.paymentService = { pay }
  // The service and the payment under way live outside the screen, so they would carry over into
  // later tests.
  onTestFinished(() => {
    delete window.paymentService
    endPayment('T99', false)
  })
  const { answers, page, shows, tap, sentTo } = open()
  // The shop names 81.00 for the finished order, not the 76.00 that the customer confirmed. The
  // provider may therefore not be called until the new sum is confirmed too.
  const info = { out_trade_no: 'T99', order_id: 99, pay_status: 0, pay_money: '81.00' }
  Object.assign(answers, {
    'ordercreate/create': { code: 0, data: 'T99' },
    'pay/info': info,
    'pay/pay': { data: 'signed' },
  })
  await shows('合计：￥76.00')
  await tap('提交订单')
  await shows('支付金额76.00元')
  // The second way to pay is alipay, following the order in pay_type. The choice must still hold
  // after the order is made.
  page.querySelectorAll<HTMLElement>('.payment [role=radio]')[1]?.click()
  await tap('确认支付')
  await shows('支付金额81.00元')
  await shows('合计：￥81.00 订单已提交，请完成支付')
  expect(pay).not.toHaveBeenCalled()
  // More than one payment popup can be in the page, and the last one belongs to the finished
  // order.
  const popup = () => [...page.querySelectorAll('.payment')].at(-1)
  await expect.poll(() => popup()?.textContent).toContain('81.00')
  // The order exists, so the balance can't pay a part of it any more.
  expect(popup()?.textContent).not.toContain('余额抵扣')
  popup()?.querySelector<HTMLElement>('[type=submit]')?.click()
  // The provider gets the chosen way and the data that pay/pay returned, and is called exactly
  // once.
  await expect.poll(() => pay.mock.calls).toEqual([['alipay', 'signed']])
  expect(sentTo('pay/pay')).toMatchObject([{ out_trade_no: 'T99', pay_type: 'alipay' }])
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: '/otherpages/pay/result/result',
      query: { code: 'T99' },
    })
})
