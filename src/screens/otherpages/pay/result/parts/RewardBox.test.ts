/*
 * Mounts the box of rewards with different rewards and reads back its rows, its remark and the
 * screens that its buttons open. The status decides two things together: with 'pay' a row ends in
 * 查看 and there is no remark, while with 'receive' or 'complete' the 查看 is gone and a remark tells
 * when the rewards come. A reward of zero, or an empty list of coupons, has no row.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { relaunch, topScreen } from '@/platform/screens'
import RewardBox from './RewardBox.vue'

/**
 * The coupons are only counted here, so three empty objects are enough for 优惠券3.
 */
const all = { point_num: 88, growth_num: 8, coupon_list: [{}, {}, {}] }

test.each([
  ['at once', { ...all, return_point_status: 'pay' }, ['积分88查看', '成长值8查看', '优惠券3查看'], ''],
  [
    'after the receipt',
    { ...all, growth_num: 0, return_point_status: 'receive' },
    ['积分88', '优惠券3'],
    '注：订单收货后即可获得',
  ],
  [
    'once the order is completed',
    { ...all, coupon_list: [], return_point_status: 'complete' },
    ['积分88', '成长值8'],
    '注：订单完成后即可获得',
  ],
  ['never', { point_num: 0, growth_num: 0, coupon_list: [], return_point_status: 'pay' }, [], ''],
])('what an order brings %s', (_, reward, rows, remark) => {
  const page = mount(RewardBox, { reward })
  const texts = [...page.querySelectorAll('li')].map(({ textContent }) => textContent.replace(/\s/g, ''))
  expect(texts).toEqual(rows)
  expect(page.querySelector('p')?.textContent.trim() ?? '').toBe(remark)
})

test('each reward leads to where the customer finds it', () => {
  // The clicks below change the stack of screens that all tests in this file share, so it goes
  // back to the home screen afterwards.
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const page = mount(RewardBox, { reward: { ...all, return_point_status: 'pay' } })
  const paths = [...page.querySelectorAll('button')].map((button) => {
    button.click()
    return topScreen.value.path
  })
  expect(paths).toEqual([
    '/otherpages/member/point_detail/point_detail',
    '/otherpages/member/level/level',
    '/otherpages/member/coupon/coupon',
  ])
})
