import { expect, test, vi } from 'vitest'
import { mount } from '@/platform/mount'
import { readAs } from '@/platform/json'
import { openScreens, parseAddress, relaunch } from '@/platform/screens'
import { couponTypePage } from './contract'
import CouponOffer from './coupon-offer.vue'

const home = '/pages/index/index/index'
const list = '/pages/goods/list/list'

/** Shows the coupon, and taps its button. */
function tap(fields: object) {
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
