/*
 * Checks that parts of the checkout, order and refund screens redraw when the shop's answer
 * changes while they are open. Small builders turn a few fields into records of the shape that the
 * contracts describe, and each row of the table gives a component two or more sets of props made
 * with them. The test mounts the component with the first set, passes the others one after another
 * through the same `show`, and expects each look to differ from the one just before it.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { mountWithProps } from '@tests/mount'
import { readAs } from '@/platform/json'
import ChoiceButtons from '@/features/checkout/choice-buttons.vue'
import { ordinaryOrder } from '@/features/checkout/contract'
import PromotionGoods from '@/features/checkout/PromotionGoods.vue'
import SettlementTypes from '@/features/checkout/SettlementTypes.vue'
import { noOrder } from '@/features/orders/contract'
import OrderAddress from '@/features/orders/detail/order-address.vue'
import InvoiceCard from '@/features/orders/invoices/invoice-card.vue'
import InvoicePicture from '@/features/orders/invoices/invoice-picture.vue'
import OrderCard from '@/features/orders/list/order-card.vue'
import OrderTabs from '@/features/orders/list/order-tabs.vue'
import PicturedGoods from '@/features/orders/pictured-goods.vue'
import { refundDetail } from '@/features/orders/refund/contract'
import UploadPayImg from '@/features/orders/upload-pay-img.vue'
import VerifyItem from '@/features/orders/verification/verify-item.vue'
import PickupCode from '@/screens/copyPage/order/detail_pickup/parts/PickupCode.vue'
import PickupStore from '@/screens/copyPage/order/detail_pickup/parts/PickupStore.vue'
import IssuedCards from '@/screens/copyPage/order/detail_virtual/parts/IssuedCards.vue'
import VerificationCode from '@/screens/copyPage/order/detail_virtual/parts/VerificationCode.vue'
import CouponSheet from '@/screens/copyPage/order/payment/parts/CouponSheet.vue'
import Negotiation from '@/screens/otherpages/order/refund_detail/parts/Negotiation.vue'
import RefundForm from '@/screens/otherpages/order/refund/parts/RefundForm.vue'
import RefundTypes from '@/screens/otherpages/order/refund/parts/RefundTypes.vue'

/**
 * The given fields are spread last, so a row can replace the defaults: `order({ order_goods: [...]
 * })` lists goods, while `order({})` is an order without any. `noOrder` is the example that
 * `readAs` reads the record by.
 */
const order = (fields: object) => ({ order: readAs({ order_id: 7, order_goods: [], ...fields }, noOrder) })
/**
 * Each argument becomes one entry of the log, in the order given, so two arguments make a refund
 * with two steps.
 */
const refund = (...refund_log_list: object[]) => ({
  refund: readAs({ order_goods_id: 7, refund_log_list }, refundDetail.data),
})
/**
 * Wraps the list in a whole payment answer, reads that by the contract's example and takes the
 * list out again, so the components get goods and coupons as the contract reads them and not the
 * bare literals of the table. The `?.` covers a reading without a result.
 */
const shopOf = (shop_goods_list: object) =>
  readAs({ pay_money: '1', shop_goods_list }, ordinaryOrder.payment.data)?.shop_goods_list
/**
 * Returns an object with the single prop `lines`, so a row can use the call itself as a set of
 * props. Two arguments give two lines of goods.
 */
const lines = (...goods_list: object[]) => ({ lines: shopOf({ goods_list })?.goods_list })
/**
 * Returns the prop `coupons` in an object, which a row spreads next to `show: true`.
 */
const coupons = (...coupon_list: object[]) => ({ coupons: shopOf({ coupon_list })?.coupon_list })
/**
 * Shared by two rows of the pickup store; the second overrides `open_date` with '' and so covers a
 * store without opening hours.
 */
const place = { full_address: '乙市', open_date: '08:30-20:00' }
/**
 * Kept apart so that the rows can offer one way to pay, the other, or both.
 */
const [online, transfer] = [
  { id: 1, name: '在线支付' },
  { id: 19, name: '对公转账' },
]

// After its title and component, a row holds the first props and then the sets that follow.
// Neighbouring sets must differ in something the component draws. For the ways to settle an order,
// the second and third set both have `modelValue` 19, so the difference has to come from `items`,
// which shrinks from two to one, or from `businessInfo`, which grows from one entry to two. A row
// needs at least one set after the first, or the loop below has nothing to compare.
test.each<[string, Component, first: object, ...next: object[]]>([
  [
    'the ways to settle an order',
    SettlementTypes,
    { modelValue: 1, items: [online], businessInfo: [] },
    { modelValue: 19, items: [online, transfer], businessInfo: ['示例银行'] },
    { modelValue: 19, items: [transfer], businessInfo: ['示例银行', '0000'] },
  ],
  [
    'the goods of a promotion',
    PromotionGoods,
    lines({ sku_name: '口罩', sku_image: 'a.png', num: 1, price: '5.00' }),
    lines({ sku_name: '手套', sku_image: 'b.png', num: 2, price: '9.00' }),
    lines({ sku_name: '手套', sku_image: 'b.png', num: 2, price: '9.00' }, { sku_name: '口罩', num: 3 }),
  ],
  [
    'options as buttons',
    ChoiceButtons,
    { options: [{ value: 1, name: '纸质' }], chosen: 1 },
    { options: [{ value: 1, name: '纸质' }], chosen: 2 },
    { options: [{ value: 2, name: '电子' }], chosen: 2 },
  ],
  [
    'the coupons for an order',
    CouponSheet,
    { show: true, ...coupons({ coupon_id: 1, money: '5', type: 'reward' }) },
    { show: true, ...coupons({ coupon_id: 1, money: '8', type: 'reward', at_least: '99' }) },
  ],
  [
    'the delivery address',
    OrderAddress,
    order({ name: '王敏', mobile: '138', address: '三路' }),
    order({ name: '李娜', mobile: '139', full_address: '乙市', address: '四路' }),
  ],
  [
    'the pickup store',
    PickupStore,
    order({}),
    order({ delivery_store_name: '滨江店', delivery_store_info: place, mobile: '138' }),
    order({ delivery_store_name: '城北店', delivery_store_info: { ...place, open_date: '' } }),
  ],
  [
    'the pickup code',
    PickupCode,
    order({ delivery_code: '1', pickup: 'a.png' }),
    order({ delivery_code: '2', pickup: 'b.png' }),
  ],
  [
    'how often a code has been used',
    VerificationCode,
    order({ virtual_code: 'H', virtual_goods: { total_verify_num: 5, verify_num: 1, verify_record: [] } }),
    order({
      virtual_code: 'H',
      virtual_goods: { total_verify_num: 5, verify_num: 2, verify_record: [{ verifier_name: '沈佳' }] },
    }),
  ],
  [
    'the cards of an order',
    IssuedCards,
    order({ virtual_goods: [{ card_info: { cardno: 'K1', password: '1' } }] }),
    order({ virtual_goods: [1, 2].map((cardno) => ({ card_info: { cardno, password: '2' } })) }),
  ],
  [
    'an order in a list',
    OrderCard,
    order({ order_no: 'D1', goods_num: 1, pay_money: '5.00', order_status_name: '待付款' }),
    order({ order_no: 'D1', goods_num: 2, pay_money: '4.00', order_status_name: '待发货', is_fenxiao: 1 }),
    order({ order_no: 'D2', order_goods: [{ order_goods_id: 1, sku_name: '口罩', num: 2, price: '2.00' }] }),
  ],
  [
    'the tabs of an order list',
    OrderTabs,
    { modelValue: 'all' },
    { modelValue: 'waitpay', counts: [3, 1, 2] },
    { modelValue: 'waitpay', counts: [2, 0, 2], completed: '待评价' },
  ],
  [
    'goods that were bought',
    PicturedGoods,
    { name: '口罩', picture: 'a.png' },
    { name: '手套', picture: 'b.png' },
  ],
  ['an invoice', InvoiceCard, { facts: { 发票号码: '1' } }, { facts: { 发票号码: '2', 开票金额: '5.00' } }],
  [
    'the picture of an invoice',
    InvoicePicture,
    { address: '' },
    { address: 'https://tax.example.com/1.png' },
    { address: 'https://tax.example.com/2.png' },
  ],
  [
    'the proofs of a payment',
    UploadPayImg,
    order({ voucher_img: '' }),
    order({ voucher_img: 'a.png' }),
    order({ voucher_img: 'a.png,b.png' }),
  ],
  [
    'goods that are handed over for a code',
    VerifyItem,
    { item: { name: '口罩', img: 'a.png', price: '5', num: 1 } },
    { item: { name: '手套', img: 'b.png', price: '6', num: 2 } },
  ],
  [
    'what was done about a refund',
    Negotiation,
    refund({ action_way: 1, action: '申请退款' }),
    refund({ action_way: 2, action: '同意退款', desc: '请寄回' }, { action_way: 1, action: '申请退款' }),
  ],
  [
    'the application for a refund',
    RefundForm,
    {
      modelValue: { refund_reason: '', refund_remark: '' },
      reasons: [],
      money: '5.00',
      busy: false,
      sent: false,
    },
    {
      modelValue: { refund_reason: '发错货', refund_remark: '' },
      reasons: [],
      money: '6.00',
      busy: true,
      sent: true,
    },
  ],
  ['the types of a refund', RefundTypes, { returns: false, modelValue: 0 }, { returns: true, modelValue: 0 }],
])('an open screen shows the latest answer of the shop: %s', async (_, view, first, ...next) => {
  // The promise stays pending, so a component that sends a request gets neither an answer nor an
  // error, and its look can change through the props alone. It has to be in place before the
  // component is mounted.
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  const show = mountWithProps(view, first)
  // Showing the first set once more yields the look that the second one is compared with.
  let before = await show(first)
  for (const changed of next) {
    const look = await show(changed)
    // This proves that something changed, not that each changed prop is drawn: a row that alters
    // three fields passes as soon as one of them shows.
    expect(look).not.toEqual(before)
    // Moving the reference on makes the third look compare with the second. A component stuck on
    // its second set would otherwise pass, since that still differs from the first.
    before = look
  }
})
