/*
 * Checks which refund steps a line offers once somebody else has paid: a blind box loses the
 * application for a refund but keeps the view of one already under way.
 */
import { expect, test } from 'vitest'
import { noOrder, type Order } from '@/features/orders/contract'
import { anothersOrder } from './anothersOrder'

test.each<[string, Partial<Order>, number, string[]]>([
  ['an order', { is_enable_refund: true }, 0, ['apply']],
  ['an order without refunds', { is_enable_refund: false }, -1, []],
  ['a blind box', { is_enable_refund: true, promotion_type: 'blindbox' }, 0, []],
  ['a refunded blind box', { is_enable_refund: false, promotion_type: 'blindbox' }, 2, ['view']],
])('refunds of %s that somebody else has paid', (_, fields, refund_status, expected) => {
  const [line = expect.fail()] = noOrder.order_goods
  const refund = anothersOrder.refund({ ...noOrder, ...fields }, { ...line, refund_status })
  // Keeps the names of the steps that are allowed: { apply: true, view: false } becomes ['apply'].
  expect(Object.entries(refund).flatMap(([name, can]) => (can ? [name] : []))).toEqual(expected)
})
