/*
 * Mounts the coupon ticket with data read through the contract of the coupon list, so a case gives
 * just the fields that matter to it. The button cases go through `tap`, which reports the label,
 * the look, the event and the open screens together. The text case mounts the ticket directly and
 * compares all of its text.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import { couponTypePage } from './contract'
import CouponOffer from './coupon-offer.vue'

const home = '/pages/index/index/index'
const list = '/pages/goods/list/list'

/** Shows the coupon, and taps its button. */
function tap(fields: object) {
  // `open` lists the whole stack, so each case has to start with the home screen alone; otherwise
  // a goods list opened by an earlier case would be counted too.
  relaunch(parseAddress(home))
  const coupon = readAs({ list: [{ coupon_type_id: 4, ...fields }] }, couponTypePage.data)?.list[0]
  const receive = vi.fn()
  const page = mount(CouponOffer, { coupon, onReceive: receive })
  const button = page.querySelector('button')
  button?.click()
  return {
    text: button?.textContent.trim(),
    isFaded: page.querySelector('.coupon-ticket--faded') !== null,
    isReceived: receive.mock.calls.length > 0,
    open: openScreens.value.map(({ path, query }) => path + (query.coupon ?? '')),
  }
}

test.each([
  ['can be received', { goods_type: 2 }, '领取', [home]],
  ['was received', { useState: 1, goods_type: 1 }, '去使用', [home, list]],
  ['was received for some goods', { useState: 1, goods_type: 2 }, '去使用', [home, `${list}4`]],
])('the button of a coupon that %s does what it says', (_, fields, text, open) => {
  expect(tap(fields)).toEqual({ text, isFaded: false, isReceived: text === '领取', open })
})

test('a coupon that has run out looks like it, and can’t be received', () => {
  expect(tap({ useState: 2 })).toMatchObject({ text: '已抢光', isFaded: true, isReceived: false })
})

test.each([
  [
    { type: 'discount', discount: '8.50', discount_limit: '50.00', at_least: '200.00', goods_type: 2 },
    '8.5折满200.00元可用饮片券领取指定商品(最大优惠50.00元)',
  ],
  [{ type: 'reward', money: '30.00', at_least: '0.00', goods_type: 1 }, '￥30无门槛优惠券饮片券领取全场商品'],
])('a coupon with %j says what it is worth, and where', (terms, text) => {
  const fields = { coupon_name: '饮片券', validity_type: 1, fixed_term: 7, ...terms }
  const coupon = readAs({ list: [fields] }, couponTypePage.data)?.list[0]
  const page = mount(CouponOffer, { coupon })
  // The layout's whitespace is removed, so the expected texts are written without gaps.
  expect(page.textContent.replace(/\s/g, '')).toBe(`${text}有效期：领取之日起7日内有效`)
})
