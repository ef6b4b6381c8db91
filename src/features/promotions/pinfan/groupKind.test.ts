import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { pinfanKind } from './groupKind'

const [noOrder] = pinfanKind.endpoints.orders.data?.list ?? []
const refund = '/copyPage/order/detail'

test.each([
  ['the money', { reward_type: 2, m_related_id: 8 }, '/otherpages/member/balance_detail/balance_detail'],
  ['the coupons', { reward_type: 3, c_related_id: 8 }, '/otherpages/member/coupon/coupon'],
  ['the points', { reward_type: 4, m_related_id: 8 }, '/otherpages/member/point_detail/point_detail'],
  ['nothing if there are two rewards', { reward_type: 2, m_related_id: 8, c_related_id: 9 }, undefined],
  ['nothing if the reward is unknown', { reward_type: 7, m_related_id: 8 }, undefined],
  ['an order sent by express', { delivery_type: 'express' }, `${refund}/detail`],
  ['an order to collect', { delivery_type: 'store' }, `${refund}_pickup/detail_pickup`],
  ['virtual goods', { delivery_type: '' }, `${refund}_virtual/detail_virtual`],
  ['an order without a way of delivery', {}, `${refund}/detail`],
])('a customer who didn’t get the goods can look at %s', (_, fields, address) => {
  const order = noOrder && readAs({ order_id: 5, ...fields }, noOrder)
  expect(order && pinfanKind.consolation?.(order)?.address).toBe(address)
})
