/*
 * Checks where ledger records lead and how amounts read, without mounting a screen. `leadOf` first
 * decides from source and id whether there is a lead at all; calling its result then finds the
 * address, for some sources after a request. Tests that depend on the kind of an order therefore
 * stub `fetch`.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { noAccountRecord } from '../contract'
import { amountText, balanceLedger, leadOf, pointLedger, type Ledger } from './ledgers'

const order = '/copyPage/order/detail/detail'
const exchange = '/copyPage/order/detail_point/detail_point'

afterEach(() => vi.unstubAllGlobals())

// `'A12'` parses to NaN and fails the check for an id above 0, just as 0 does.
test.each<[Ledger, from_type: string, type_tag: string | number, route?: string]>([
  [balanceLedger, 'order', '12', order],
  [balanceLedger, 'order', 'A12'],
  [balanceLedger, 'refund', 123, order],
  [balanceLedger, 'refund', 0],
  [balanceLedger, 'memberconsume', 12],
  [pointLedger, 'memberconsume', 12, order],
  [pointLedger, 'pointcash', 12, order],
  [pointLedger, 'refund', 12, order],
  [pointLedger, 'pointexchangerefund', 3, exchange],
  [pointLedger, 'pointexchangerefund', 0],
  [pointLedger, 'order', 12],
])('a record leads to its order, if there is one (%#)', async (ledger, from_type, type_tag, route) => {
  // Without a lead the optional call gives undefined, equal to the missing `route`. `await` also
  // takes the plain string that `toExchange` returns.
  const address = await leadOf(ledger, { ...noAccountRecord, from_type, type_tag })?.()
  expect(address).toBe(route && `${route}?order_id=${type_tag}`)
})

// Type 1 leads to `relate_order_id` 88 and the screen for its delivery; type 2 keeps to its own id
// 7, though 88 is there too.
test.each([
  [{ type: 1, relate_order_id: 88, delivery_type: 'local' }, '_local_delivery', 88],
  [{ type: 1, relate_order_id: 88, delivery_type: 'express' }, '', 88],
  [{ type: 2, relate_order_id: 88, delivery_type: '' }, '_point', 7],
])('exchanged goods lead to the order that they are sent with: %o', async (exchanged, screen, order_id) => {
  const data = { order_id: 7, ...exchanged }
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, message: '', data })))
  const record = { ...noAccountRecord, from_type: 'pointexchange', type_tag: 7 }
  const name = `detail${screen}`
  expect(await leadOf(pointLedger, record)?.()).toBe(`/copyPage/order/${name}/${name}?order_id=${order_id}`)
})

test('an order leads to the screen of its kind', async () => {
  const answer = { code: 0, message: '', data: { order_id: 12, order_type: 2 } }
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json(answer)))
  const record = { ...noAccountRecord, from_type: 'order', type_tag: '12' }
  const address = '/copyPage/order/detail_pickup/detail_pickup?order_id=12'
  expect(await leadOf(balanceLedger, record)?.()).toBe(address)
})

// Points are cut towards zero, so -15.8 becomes -15 where rounding down would give -16. The minus
// comes from the number itself; only the plus is added.
test.each([
  [pointLedger, 15.8, '+15'],
  [pointLedger, -15.8, '-15'],
  [pointLedger, 0, '0'],
  [balanceLedger, 12.5, '+12.50'],
  [balanceLedger, -7, '-7.00'],
])('amounts have a sign, and points no decimals (%#)', (ledger, account_data, text) => {
  expect(amountText(ledger, { ...noAccountRecord, account_data })).toBe(text)
})
