/*
 * Checks which refund buttons each way of delivery offers and which rows the details of an order
 * show. The tests fill a blank order with the few fields that matter, pass it to a refund rule or
 * a row builder, and compare the outcome as short texts. Nothing is mounted, so what fails here is
 * a rule or a text, not the markup.
 */
import { expect, test } from 'vitest'
import { noOrder, type Order, type OrderGoods } from '../contract'
import { actionsOf } from '../orderRules'
import { express, localDelivery, virtual, type DetailKind } from './detailKinds'
import type { DetailRow } from '@/ui/content/detailRows'
import { courierRows, identityRows, invoiceRows, moneyRows, paymentRows, settlementRows } from './orderRows'
import { cardsOf } from './virtualGoods'

/**
 * Later fields win, so a test's own `action` replaces the empty list. Without that list a test
 * would get whatever actions `noOrder` carries.
 */
const order = (fields: Partial<Order>): Order => ({ ...noOrder, action: [], ...fields })
/**
 * Label and value are joined as a reader sees them. A row without a label counts as its bare
 * value.
 */
const texts = (rows: DetailRow[]) => rows.map(({ label = '', value }) => label + value)

/**
 * The code's state comes as a number or as text. `virtual` compares with `===`, so '0' permits a
 * refund only because `readAs` makes it a number first.
 */
const code = (is_veirfy: number | string) => ({ virtual_goods: { is_veirfy, verify_record: [] } })

// For a line, 0 and -1 mean that nothing was refunded, so there is nothing to view. Status 3 gives
// both buttons for a shipped order, and 1 just the view. Virtual goods ignore the line and go by
// the code's state, which falls back to -1, and so to no button, for cards or null.
test.each<[string, DetailKind, Partial<Order>, number, string]>([
  ['a shipped order', express, { order_status: 3 }, 0, 'apply'],
  ['a shipped order whose refund was asked for', express, { order_status: 3 }, 1, 'view'],
  ['a shipped order, refunded in part', express, { order_status: 3 }, 3, 'apply view'],
  ['a shipped order whose refund was refused', express, { order_status: 3 }, -1, 'apply'],
  ['a paid order', express, { order_status: 1 }, 0, 'apply'],
  ['a completed order', express, { order_status: 10 }, 0, 'apply'],
  ['a closed order', express, { order_status: -1 }, 0, ''],
  ['an order paid with points', express, { order_status: 3, pay_type: 'POINT' }, 1, ''],
  ['an unpaid order', express, { order_status: 0 }, 0, ''],
  ['a delivery without refunds', localDelivery, { is_enable_refund: false }, -1, ''],
  ['a delivery with refunds', localDelivery, { is_enable_refund: true }, -1, 'apply'],
  ['a refunded delivery', localDelivery, { is_enable_refund: true }, 2, 'view'],
  ['a code that can be used', virtual, code(0), 0, 'apply'],
  ['a code that can be used, sent as text', virtual, code('0'), 0, 'apply'],
  ['a used code', virtual, code(1), 0, ''],
  ['a refunded code', virtual, code(2), 0, 'view'],
  ['cards', virtual, { virtual_goods: [] }, 0, ''],
  ['services that aren’t there yet', virtual, { virtual_goods: null }, 0, ''],
])('refunds of %s', (_, kind, fields, refund_status, expected) => {
  const line: OrderGoods | undefined = noOrder.order_goods[0] && { ...noOrder.order_goods[0], refund_status }
  // `noOrder` might have no line to copy. `expect.fail()` throws then, so the rule isn't called
  // with undefined.
  const { apply, view } = kind.refund(order(fields), line ?? expect.fail())
  expect([apply && 'apply', view && 'view'].filter(Boolean).join(' ')).toBe(expected)
})

test('an order that is settled by bank transfer shows the shop’s account, and isn’t paid in the app', () => {
  // The account is a number and the remark null: the first has to come out as text, the second
  // must not leave a row.
  const types = [
    { id: 19, name: '对公转账', is_pay: 0, json_data: { bank: '示例银行', account: 123, remark: null } },
  ]
  const action = [
    { action: 'orderClose', title: '关闭订单' },
    { action: 'daiOrderPay', title: '代支付' },
    { action: 'orderPay', title: '支付' },
  ]
  const unpaid = order({ settle_type_id: 19, order_status: 0, action })
  expect(texts(settlementRows(unpaid, types))).toEqual(['示例银行', '123'])
  expect(actionsOf(unpaid)).toEqual([action[0]])

  // The id is text now, which `settlementOf` converts before it compares. `is_fenxiao` 1 adds the
  // row that names the settlement.
  const asText = { ...unpaid, settle_type_id: '19', is_fenxiao: 1 }
  expect(texts(settlementRows(asText, types))).toEqual(['结算方式：对公转账', '示例银行', '123'])
  // Without the list of types no settlement is found: the name comes from the order itself, and
  // the account is missing.
  expect(texts(settlementRows({ ...asText, settle_type_name: '对公转账' }))).toEqual(['结算方式：对公转账'])
  expect(actionsOf(asText)).toEqual(action)
})

test('a closed order says when it was made and closed', () => {
  // The offset fixes the moment wherever the test runs. Orders hold seconds, `Date.parse` gives
  // milliseconds.
  const at = (time: string) => Date.parse(`2026-03-05T${time}+08:00`) / 1000
  const times = { create_time: at('07:05:09'), close_time: at('23:30:00') }
  expect(texts(identityRows(order({ order_no: 'DD1', out_trade_no: '7', ...times })))).toEqual([
    '订单编号：DD1',
    '订单交易号：7',
    '创建时间：2026-03-05 07:05:09',
    '关闭时间：2026-03-05 23:30:00',
  ])
})

test('an order that isn’t paid and has no invoice mentions neither', () => {
  const plain = order({ pay_status: 0, is_invoice: 0 })
  expect([...paymentRows(plain), ...invoiceRows(plain)]).toEqual([])
})

test.each([
  ['on paper for a company', 1, 2, ['纸质发票', '企业', '康宁', '药品'], '发票邮寄地址：示例路 18 号'],
  ['by e-mail for a person', 2, 1, ['电子发票', '个人', '康宁', '药品'], '发票接收邮件：a@example.com'],
])('an invoice %s', (_, invoice_type, invoice_title_type, facts, place) => {
  const invoice = { invoice_type, invoice_title_type, invoice_title: '康宁', invoice_content: '药品' }
  // Both places are filled in, so the last row has to be chosen by the type of the invoice, not by
  // which field has a text.
  const places = { invoice_full_address: '示例路 18 号', invoice_email: 'a@example.com' }
  const rows = invoiceRows(order({ is_invoice: 1, ...invoice, ...places }))
  expect(rows.slice(0, -1).map(({ value }) => value)).toEqual(facts)
  expect(texts(rows).at(-1)).toBe(place)
})

test('the price is shown with what was added and taken off', () => {
  const sums = { goods_money: '100.00', delivery_money: '0.00', invoice_money: '6', invoice_rate: '6' }
  // -3.5 becomes -350 cents, shown as 3.50 behind a minus sign: 100 + 0 + 6 - 3.50 = 102.50. The
  // tax keeps the form in which it came, ￥6.
  const priced = order({ ...sums, adjust_money: '-3.5', pay_money: '102.50' })
  expect(texts(moneyRows(priced, true))).toEqual([
    '商品金额￥100.00',
    '运费￥0.00',
    '税费(6%)+￥6',
    '订单调整-￥3.50',
    '实付金额：￥102.50',
  ])
  const dearer = order({ ...sums, adjust_money: '3.5', pay_money: '109.50' })
  expect(texts(moneyRows(dearer, true))).toContain('订单调整+￥3.50')
})

test('each part of a price has its own sum and sign', () => {
  // The amounts all differ, so a mixed-up field shows. They add up: 123.45 + 8.60 + 99.90 + 3.70 +
  // 8.00 - 10.10 - 5.05 - 20.20 - 1.01 = 207.29. `moneyRows` doesn't calculate this, it prints
  // `pay_money`.
  const priced = order({
    goods_money: '123.45',
    delivery_money: '8.60',
    member_card_money: '99.90',
    invoice_rate: '3',
    invoice_money: '3.70',
    invoice_delivery_money: '8.00',
    promotion_money: '10.10',
    coupon_money: '5.05',
    balance_money: '20.20',
    point_money: '1.01',
    pay_money: '207.29',
  })
  const parts = [
    ...['客户卡￥99.90', '税费(3%)+￥3.70', '发票邮寄费+￥8.00', '优惠-￥10.10', '优惠券-￥5.05'],
    ...['使用余额-￥20.20', '积分抵扣-￥1.01', '实付金额：￥207.29'],
  ]
  expect(texts(moneyRows(priced, true))).toEqual(['商品金额￥123.45', '运费￥8.60', ...parts])
  // Nobody delivers a service.
  expect(texts(moneyRows(priced, false))).toEqual(['商品金额￥123.45', ...parts])
})

test('a delivery shows its time and courier, if they are known', () => {
  expect(texts(courierRows(order({ package_list: undefined })))).toEqual(['送达时间：立即送达'])
  // Months count from 0, so 2 is March. The time is local, and 09:05 is what remains once the date
  // and the seconds are cut off.
  const time = new Date(2026, 2, 5, 9, 5).getTime() / 1000
  const courier = { deliverer: '王师傅', deliverer_mobile: '' }
  const rows = courierRows(order({ buyer_ask_delivery_time: time, package_list: courier }))
  // The empty phone number keeps its row, because the courier's rows depend on `package_list`
  // alone.
  expect(texts(rows)).toEqual(['送达时间：09:05', '配送员：王师傅', '外卖电话：'])
})

test('malformed cards are left out', () => {
  const card_info = { cardno: 'KC1', password: '007' }
  // One bad entry costs just itself, while something that isn't a list gives no cards. The
  // password stays text, or 007 would lose its zeros.
  expect(cardsOf({ virtual_goods: [{ card_info }, 'KC2'] })).toEqual([card_info])
  expect(cardsOf({ virtual_goods: 'none' })).toEqual([])
})
