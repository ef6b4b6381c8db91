/*
 * Mounts the sheet of coupons and checks two things: the terms written on each coupon, and which
 * coupon is reported in the end. Taps change just what is ticked inside the sheet; the choice is
 * reported when the customer confirms. Both tests wait a tick before they look for the content of
 * the sheet.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { ordinaryOrder, type UsableCoupon } from '@/features/checkout/contract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import CouponSheet from './CouponSheet.vue'

const coupon_list = ['满减券', '折扣券', '品牌券'].map((coupon_name, index) => ({
  coupon_id: index + 1,
  coupon_name,
}))
const coupons =
  readAs({ pay_money: '88.50', shop_goods_list: { coupon_list } }, ordinaryOrder.payment.data)
    ?.shop_goods_list.coupon_list ?? []

test('each coupon says from which sum it can be used, how much it takes off, and until when', async () => {
  const end_time = Date.parse('2026-03-31T23:59:59+08:00') / 1000
  const list = [
    { coupon_id: 1, type: 'reward', money: '30.00', at_least: '300.00' },
    { coupon_id: 2, type: 'divideticket', money: '5.00', at_least: '0.00' },
    { coupon_id: 3, type: 'discount', discount: '8.80', at_least: '99.00', discount_limit: '30.00' },
    { coupon_id: 4, type: 'discount', discount: '9.00', at_least: '0.00', discount_limit: '0.00' },
  ].map((coupon) => ({ ...coupon, end_time }))
  const proposal = readAs(
    { pay_money: '88.50', shop_goods_list: { coupon_list: list } },
    ordinaryOrder.payment.data,
  )
  const page = mount(CouponSheet, { show: true, coupons: proposal?.shop_goods_list.coupon_list })
  await nextTick()
  // All white space is removed before the comparison, so the date and the time run together here.
  const end = '有效期：2026-03-3123:59:59'
  const texts = [...page.querySelectorAll('article')].map(({ textContent }) =>
    textContent.replace(/\s+/g, ''),
  )
  // Trailing zeros go, so 8.80 becomes 8.8折. A threshold of 0.00 reads 无门槛, and a limit of 0.00
  // adds no text.
  expect(texts).toEqual([
    `￥30满300.00可用${end}`,
    `￥5无门槛${end}`,
    `8.8折满99.00可用最多可抵￥30.00${end}`,
    `9折无门槛${end}`,
  ])
})

// The last column lists the ids that are reported. An empty list means no report because nothing
// differs from the start, while [undefined] is one report that no coupon is wanted.
test.each([
  ['taps none', 1, [], '满减券', []],
  ['takes a different one', 1, ['折扣券'], '折扣券', [2]],
  ['takes the last of several', 1, ['折扣券', '品牌券'], '品牌券', [3]],
  ['wants none', 1, ['满减券'], '', [undefined]],
  ['changes nothing in the end', 1, ['满减券', '满减券'], '满减券', []],
  ['wants one after all', 0, ['折扣券'], '折扣券', [2]],
])(
  'a customer who looks at the coupons of an order and %s gets that',
  async (_, chosen, taps, ticked, expected) => {
    const choose = vi.fn<(coupon?: UsableCoupon) => void>()
    const close = vi.fn()
    const page = mount(CouponSheet, { show: true, coupons, chosen, onChoose: choose, onClose: close })
    await nextTick()
    const buttons = [...page.querySelectorAll('button')]
    // The taps follow each other without a tick in between, so the second one must already build
    // on the first.
    for (const name of taps) buttons.find(({ ariaLabel }) => ariaLabel === name)?.click()
    await nextTick()
    const pressed = buttons.filter((button) => button.getAttribute('aria-pressed') === 'true')
    // Two pressed coupons would give a text with a comma, so this also proves that one replaces
    // the other.
    expect(pressed.map(({ ariaLabel }) => ariaLabel).join()).toBe(ticked)
    expect(choose).not.toHaveBeenCalled()
    buttons.find(({ textContent }) => textContent === '确定')?.click()
    expect(choose.mock.calls.map(([coupon]) => coupon?.coupon_id)).toEqual(expected)
    expect(close).toHaveBeenCalledOnce()
  },
)
