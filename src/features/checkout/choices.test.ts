/*
 * These tests feed wishes and a proposal from the shop into `choicesFor` and check what applies to
 * the order. The helper builds the proposal anew with the given coupons, so each case differs only
 * in its wishes, its kind or its coupons. Expectations match part of the result and leave the
 * other defaults open.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { choicesFor, type Choices } from './choices'
import { ordinaryOrder } from './contract'

/**
 * The type comes as text, but the choices hold it as the number 2.
 */
const invoice = { invoice_type: '2', invoice_content_array: ['商品明细', '商品类别'], invoice_rate: '3' }
/**
 * The space after the mobile number is there to be trimmed.
 */
const sent = {
  pay_money: '88.50',
  member_account: { mobile: '13800000101 ' },
  shop_goods_list: { express_type: [{ name: 'express', title: '快递配送' }], coupon_list: [], invoice },
}
/**
 * The order matters: the first coupon counts as the best, and the sums aren't compared.
 */
const coupons = [
  { coupon_id: 7, money: '30.00' },
  { coupon_id: 4, money: '5.00' },
]

/** What applies to an order for which these coupons can be used. */
function chosen(wishes: Partial<Choices>, kind: object = {}, usable: object[] = coupons) {
  const proposal = readAs(
    { ...sent, shop_goods_list: { ...sent.shop_goods_list, coupon_list: usable } },
    ordinaryOrder.payment.data,
  )
  if (!proposal) throw new Error('no proposal')
  // `choicesFor` doesn't read these two. They only complete the kind.
  const { seed, endpoints } = { seed: { get: () => undefined }, endpoints: ordinaryOrder }
  return choicesFor({ seed, endpoints, ...kind }, proposal, proposal.shop_goods_list.coupon_list, wishes)
}

test('an order begins with the best coupon, and with the mobile number of the account', () => {
  expect(chosen({})).toMatchObject({
    coupon: { coupon_id: 7, coupon_money: '30.00' },
    member_address: { mobile: '13800000101' },
    delivery: { delivery_type: 'express', delivery_type_name: '快递配送' },
    is_invoice: 0,
  })
})

test('an invoice begins with the type and the content that the shop offers first', () => {
  expect(chosen({}, { invoice: 'offered' })).toMatchObject({ invoice_type: 2, invoice_content: '商品明细' })
})

// The shop offers type 2 alone. A wish for type 1 therefore loses the invoice and its title, and
// the type returns to 2.
test.each([
  ['by e-mail', 2, { is_invoice: 1, invoice_title: '王敏' }],
  ['on paper, which the shop no longer gives,', 1, { is_invoice: 0, invoice_title: '' }],
])('an invoice %s is kept or left out', (_, invoice_type, kept) => {
  const wishes = { is_invoice: 1, invoice_type, invoice_title: '王敏' }
  expect(chosen(wishes, { invoice: 'offered' })).toMatchObject({ ...kept, invoice_type: 2 })
})

// An id of 0 is a wish for no coupon and is kept, unlike a missing id, which gets the best one.
// Coupon 9 isn't on the list, so 7 takes its place.
test.each([
  ['a coupon that is still offered', { coupon_id: 4, coupon_money: '5.00' }, { coupon_id: 4 }],
  ['no coupon', { coupon_id: 0 }, { coupon_id: 0 }],
  ['a coupon that can’t be used any more', { coupon_id: 9 }, { coupon_id: 7 }],
])('a customer who wants %s gets %j', (_, coupon, used) => {
  expect(chosen({ coupon }).coupon).toMatchObject(used)
})
