/*
 * Checks what a single held coupon says and whether it is faded, by state and by type. Each case
 * goes through the contract before it is mounted, so the component gets the fields as the contract
 * reads them.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { memberCoupons } from '@/features/coupons/contract'
import { readAs } from '@/platform/json'
import HeldCoupon from './HeldCoupon.vue'

/** What a customer's coupon says on each of its lines, and whether it looks usable. */
function show(fields: object) {
  // Wrapped in a list because the contract describes a page of coupons, not one alone.
  const coupon = readAs({ list: [fields] }, memberCoupons.data)?.list[0]
  const page = mount(HeldCoupon, { coupon })
  // An absent element gives undefined, which lets the end fall back from the state label to the
  // button of a usable coupon.
  const text = (selector: string) => page.querySelector(selector)?.textContent.trim()
  return {
    value: text('.coupon-ticket__value strong'),
    terms: text('.coupon-ticket__notes p'),
    end: text('.held-coupon__state') ?? text('button'),
    isFaded: page.querySelector('.coupon-ticket--faded') !== null,
  }
}

test.each([
  [1, '去使用', false],
  [2, '已使用', true],
  [3, '已过期', true],
])('a coupon in state %i says "%s", and only looks usable while it is', (state, end, isFaded) => {
  expect(show({ state })).toMatchObject({ end, isFaded })
})

// Values lose their closing zeros, so 8.50 becomes 8.5折 and 20.00 becomes ￥20, while the limit
// keeps its 50.00. With goods_type 1 the notes begin with the validity.
test.each([
  [
    'discount',
    { discount: '8.50', discount_limit: '50.00', goods_type: 2 },
    '8.5折',
    '指定商品(最大优惠50.00元)',
  ],
  ['reward', { money: '20.00', goods_type: 2 }, '￥20', '指定商品'],
  ['divideticket', { money: '5.50', goods_type: 1 }, '￥5.5', /^有效期/],
])('a coupon of the type %s says what it saves, and for what', (type, fields, value, terms) => {
  const shown = show({ state: 1, type, ...fields })
  expect(shown.value).toBe(value)
  expect(shown.terms).toMatch(terms)
})
