/*
 * Checks two parts of the group rebate's rules: where a customer who missed the goods is sent, and
 * which empty places a group shows. Orders are built from the endpoint's own template, and the
 * links are compared as whole addresses with their parameters.
 */
import { expect, test } from 'vitest'
import { readAs } from '@/platform/json'
import { formatAddress, parseAddress, withParameters } from '@/platform/screens'
import { pinfanKind } from './groupKind'

/**
 * The template's list holds a sample order, which gives `readAs` the shape to read each case into.
 */
const [noOrder] = pinfanKind.endpoints.orders.data?.list ?? []
const refund = '/copyPage/order/detail'
const member = '/otherpages/member'

test.each([
  [
    'the money',
    { reward_type: 2, m_related_id: 8 },
    `${member}/balance_detail/balance_detail?related_id=8&from_type=pinfan`,
  ],
  ['the coupons', { reward_type: 3, c_related_id: 8 }, `${member}/coupon/coupon?related_id=8`],
  [
    'the points',
    { reward_type: 4, m_related_id: 8 },
    `${member}/point_detail/point_detail?related_id=8&from_type=pinfan`,
  ],
  ['nothing if there are two rewards', { reward_type: 2, m_related_id: 8, c_related_id: 9 }, undefined],
  ['nothing if the reward is unknown', { reward_type: 7, m_related_id: 8 }, undefined],
  ['an order sent by express', { delivery_type: 'express' }, `${refund}/detail?order_id=5`],
  ['an order to collect', { delivery_type: 'store' }, `${refund}_pickup/detail_pickup?order_id=5`],
  ['virtual goods', { delivery_type: '' }, `${refund}_virtual/detail_virtual?order_id=5`],
  ['an order without a way of delivery', {}, `${refund}/detail?order_id=5`],
])('a customer who didn’t get the goods can look at %s', (_, fields, address) => {
  const order = noOrder && readAs({ order_id: 5, ...fields }, noOrder)
  const found = order && pinfanKind.consolation?.(order)
  // The address is parsed and formatted again, so parameters already in it and those beside it end
  // up in one string to compare.
  expect(found && formatAddress(withParameters(parseAddress(found.address), found.parameters))).toBe(address)
})

// With one member, a group of 5 shows its four empty places, but a group of 6 shows three and an
// entry for the rest.
test.each([
  [3, 1, '空位 空位'],
  [5, 1, '空位 空位 空位 空位'],
  [6, 1, '空位 空位 空位 更多成员'],
  [3, 3, ''],
])('a group for %i customers with %i of them shows who is missing', (pintuan_num, pintuan_count, names) => {
  const group = { sku_name: '', sku_image: '', member_list: [], pintuan_num, pintuan_count }
  const places = pinfanKind.places(group)
  expect(places.map(({ name }) => name).join(' ')).toBe(names)
})
