/*
 * Checks whether the link to an exchange leads to the order that sends its goods or to the
 * exchange itself.
 */
import { expect, test } from 'vitest'
import { noPointOrder } from './pointContract'
import { pointDetailLink } from './pointRules'

// The ids differ, 7 for the sending order and 3 for the exchange, so the address shows which was
// used. The coupon has a 7 too, which mustn't count for its `type`.
test.each([
  ['goods by express', 1, 7, 'express', '/detail/detail?order_id=7'],
  ['goods to collect', 1, 7, 'store', '/detail_pickup/detail_pickup?order_id=7'],
  ['goods that the shop brings', 1, 7, 'local', '/detail_local_delivery/detail_local_delivery?order_id=7'],
  ['goods that need no delivery', 1, 7, '', '/detail_virtual/detail_virtual?order_id=7'],
  ['goods that aren’t ordered yet', 1, 0, 'express', '/detail_point/detail_point?order_id=3'],
  ['a coupon', 2, 7, '', '/detail_point/detail_point?order_id=3'],
])(
  '%s for points have their details at the fitting screen',
  (_, type, relate_order_id, delivery_type, end) => {
    const order = { ...noPointOrder, order_id: 3, type, relate_order_id, delivery_type }
    expect(pointDetailLink(order)).toBe(`/copyPage/order${end}`)
  },
)
