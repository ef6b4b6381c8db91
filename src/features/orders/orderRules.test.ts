/*
 * Checks the rules that lists and details of orders share: prices per unit, the screen to open,
 * the buttons on offer, vouchers, and whether an order can be paid or collected. Most cases pass
 * through `readAs`, as data from the shop would, so they also cover numbers sent as text and
 * fields left out.
 */
import { afterEach, expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { ctrl } from '@/services/ctrl'
import { noOrder, noOrderGoods, type Order } from './contract'
import {
  canBeCollected,
  canBePaid,
  detailRoute,
  listButtons,
  priceRows,
  servingButtons,
  vouchersOf,
  specificationText,
  withEnd,
} from './orderRules'

const order = (fields: object): Order => readAs({ action: [], order_goods: [], ...fields }, noOrder)

// The limit splits the units: with 5 units and a limit of 2, two cost 8 and three 10. Under a
// promotion a limit of 0 means that all units cost the original price. Without one the limit is
// ignored, so 4 units stay at 8.
test.each([
  [
    'a flash sale above its limit',
    { promotion_type_name: '限时秒杀', num: 5, discount_goods_limit: 2 },
    '8×2 10×3',
  ],
  ['a flash sale within its limit', { promotion_type_name: '秒杀', num: 2, discount_goods_limit: 2 }, '8×2'],
  ['a discount that was used up', { promotion_type_name: '折扣', num: 3, discount_goods_limit: 0 }, '10×3'],
  ['a wholesale price', { promotion_label: 'wholesale', num: 5, discount_goods_limit: 2 }, '8×2 10×3'],
  ['no promotion', { num: 4, discount_goods_limit: 0 }, '8×4'],
])('a line shows what its units cost with %s', (_, fields, rows) => {
  const line = readAs({ price: 8, original_price: 10, ...fields }, noOrderGoods)
  expect(
    priceRows(line)
      .map(({ price, num }) => `${price}×${num}`)
      .join(' '),
  ).toBe(rows)
})

// Type '3' arrives as text and still finds its screen. A missing type opens the ordinary details.
test.each([
  ['3', 'detail_local_delivery'],
  [2, 'detail_pickup'],
  [4, 'detail_virtual'],
  [1, 'detail'],
  [undefined, 'detail'],
])('an order of type %s opens the screen %s', (order_type, screen) => {
  expect(detailRoute(order({ order_type }))).toBe(`/copyPage/order/${screen}/${screen}`)
})

/**
 * `ctrl` is one object that other modules hold too, so a test changes it in place and the copied
 * values are written back afterwards.
 */
const usual = { ...ctrl }
afterEach(() => {
  Object.assign(ctrl, usual)
})

/**
 * Only an `is_pay` that was really sent as 0 means payment outside the app. The case with an empty
 * `settle_type` makes sure that a missing value doesn't count as 0.
 */
const offline = { settle_type: { is_pay: 0 } }
const pay = { action: [{ action: 'orderPay', title: '支付' }] }
// The evaluation is passed in, since the order doesn't say whether it is a first or a second one,
// and its button comes first. With settlement 19 the pay button goes, although the order's own
// actions contain it.
test.each<[string, object, string | undefined, string]>([
  ['to be paid', { order_status: 0, ...pay }, undefined, '支付'],
  ['to be paid outside the app', { order_status: 0, ...offline, ...pay }, undefined, '上传凭证 支付'],
  [
    'to be paid to the shop’s account',
    { order_status: 0, ...offline, ...pay, settle_type_id: 19 },
    undefined,
    '上传凭证',
  ],
  [
    'sent, and to be paid on delivery',
    { order_status: 3, ...offline },
    undefined,
    '上传凭证 一键退款 再次购买',
  ],
  ['whose payment is of an unknown kind', { settle_type: {} }, undefined, '再次购买'],
  ['closed', { order_status: -1, ...offline }, undefined, '再次购买'],
  ['paid', { order_status: 1 }, undefined, '一键退款 再次购买'],
  ['paid with points', { order_status: 1, pay_type: 'POINT' }, undefined, '再次购买'],
  ['completed', { order_status: 10 }, '追评', '追评 查看物流 再次购买'],
  ['collected', { order_status: 10, order_type: 2 }, '评价', '评价 再次购买'],
  ['completed and can be deleted', { action: [{ title: '删除订单' }] }, '评价', '评价 删除订单'],
])('the list offers what fits an order that is %s', (_, fields, evaluation, buttons) => {
  Object.assign(ctrl, { YJTK: true, ZFPZ: true })
  const titles = listButtons(order(fields), evaluation).map(({ title }) => title)
  expect(titles.join(' ')).toBe(buttons)
})

// Where no other button is left, the details are offered, so the row is never empty in these
// cases. That happens to the unpaid order with settlement 19 once its pay button is taken away.
test.each<[string, object, string | undefined, string]>([
  ['unpaid', pay, undefined, '支付'],
  [
    'to be paid to the shop’s account',
    { order_status: 0, ...pay, settle_type_id: 19 },
    undefined,
    '查看详情',
  ],
  [
    'shipped and can be evaluated',
    { action: [{ action: 'trace', title: '查看物流' }] },
    '评价',
    '评价 查看物流',
  ],
  ['completed', {}, '追评', '追评'],
  ['closed', {}, undefined, '查看详情'],
])(
  'those who serve the customer are offered what fits an order that is %s',
  (_, fields, evaluation, buttons) => {
    const titles = servingButtons(order(fields), evaluation).map(({ title }) => title)
    expect(titles.join(' ')).toBe(buttons)
  },
)

// The shop's text and a ready list give the same result. An empty text must give no vouchers,
// where a plain split would give one with an empty address.
test.each([['a.jpg,b.jpg'], [['a.jpg', 'b.jpg']]])('vouchers come as %s', (voucher_img) => {
  expect(vouchersOf({ voucher_img })).toEqual(['a.jpg', 'b.jpg'])
  expect(vouchersOf({ voucher_img: '' })).toEqual([])
})

// Being unpaid isn't enough: the payment must also be one that the app can take.
test.each([
  ['unpaid', { order_status: 0 }, true],
  ['to be paid outside the app', { order_status: 0, ...offline }, false],
  ['paid', { order_status: 1 }, false],
])('an order that is %s waits for its payment in the app: %s', (_, fields, expected) => {
  expect(canBePaid(order(fields))).toBe(expected)
})

test('only an unpaid order says how long it stays open', () => {
  // A fixed time of the shop, which needn't agree with the clock of the device. The remaining time
  // is still right against `Date.now()`, so `closesAt` has to be on the device's clock.
  const now = 1_772_665_509
  const left = (order_status: number, auto_close?: number) => {
    const { closesAt } = withEnd(
      order({ order_status, create_time: now - 60, auto_close: 100 }),
      now,
      auto_close,
    )
    return closesAt && Math.round((closesAt - Date.now()) / 1000)
  }
  // Made 60 seconds ago, the order has 100 - 60 = 40 seconds left. An `auto_close` passed in beats
  // its own: 1800 - 60 = 1740. The paid order gives 0, which means no end.
  expect([left(0), left(0, 1800), left(1, 1800)]).toEqual([40, 1740, 0])
})

// A payment alone doesn't decide: `pay_status` stays 1 after collection and after a refund, so the
// status of the order has to rule these out.
test.each([
  ['unpaid', 0, 0, false],
  ['paid', 1, 1, true],
  ['ready', 1, 2, true],
  ['collected', 1, 10, false],
  ['closed after a refund', 1, -1, false],
])('an order for pickup that is %s can be collected: %s', (_, pay_status, order_status, expected) => {
  expect(canBeCollected({ pay_status, order_status })).toBe(expected)
})

test('every choice that the customer made is named', () => {
  const sku_spec_format = [{ spec_value_name: '红色' }, { spec_value_name: '大号' }]
  expect(specificationText({ sku_spec_format })).toBe('红色; 大号')
})
