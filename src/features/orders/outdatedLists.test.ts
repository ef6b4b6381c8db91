/*
 * Checks which requests about orders mark open lists of goods as outdated. A case sends its
 * request to a stubbed shop that accepts everything, then asks `hasChangedSince` whether a change
 * was recorded after a moment taken just before. Making, closing and evaluating count as changes;
 * reading an order doesn't.
 */
import { expect, test, vi } from 'vitest'
import { noChoices } from '@/features/checkout/choices'
import { ordinaryOrder } from '@/features/checkout/contract'
import { hasChangedSince } from '@/services/changes'
import { request } from '@/services/request'
import { closeOrder, orderDetail } from './contract'
import { evaluateAgain, evaluateOrder } from './evaluationContract'
import { closePointOrder } from './pointContract'

const order_id = 7
const evaluation = { order_id, goods_evaluate: '[]', order_no: '', member_name: '', member_headimg: '' }

test.each<[string, boolean, () => Promise<unknown>]>([
  ['is made', true, () => request(ordinaryOrder.create, { ...noChoices, cart_ids: '5' })],
  ['is closed', true, () => request(closeOrder, { order_id })],
  ['is evaluated', true, () => request(evaluateOrder, { ...evaluation, is_anonymous: 0 })],
  ['is evaluated again', true, () => request(evaluateAgain, { order_id, goods_evaluate: '[]' })],
  ['for points is closed', true, () => request(closePointOrder, { order_id })],
  ['is only looked at', false, () => request(orderDetail, { order_id })],
])('once an order %s, open lists of goods are outdated: %s', async (_, isOutdated, act) => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 0, data: {} }))
  // The cases share one record of changes, so this moment must lie after what the case before
  // recorded. If that was at 1000, `before` is at least 1001 and the request starts at 1002 or
  // later.
  const before = Date.now() + 1
  await expect.poll(() => Date.now()).toBeGreaterThan(before)
  await act()
  expect(hasChangedSince(before)).toBe(isOutdated)
})
