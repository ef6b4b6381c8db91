/*
 * Opens the coupon popup for three ids and checks the text of each coupon and the single request
 * that carries all ids.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import CouponGift from './CouponGift.vue'

test('each coupon of a level says what it saves', async () => {
  const { page, sentTo } = openScreen(
    { render: () => h(CouponGift, { show: true, ids: '3,8,9' }) },
    '/otherpages/member/level/level',
    {
      'coupon/couponbyid': [
        { coupon_name: '满减券', type: 'reward', money: '30.00', discount: '0.00' },
        { coupon_name: '折扣券', type: 'discount', money: '0.00', discount: '8.50' },
        { coupon_name: '体验券', type: 'other', money: '5.00' },
      ],
    },
  )
  const texts = () => [...page.querySelectorAll('li')].map(({ textContent }) => textContent.trim())
  // An amount keeps its decimals, while 8.50 becomes 8.5. A coupon of another type shows only its
  // name, even with money set.
  await expect.poll(texts).toEqual(['满减券30.00元', '折扣券8.5折', '体验券'])
  expect(sentTo('coupon/couponbyid')).toMatchObject([{ id: '3,8,9' }])
})
