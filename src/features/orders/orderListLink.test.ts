/*
 * Opens screens one after the other and checks which list an order leads back to.
 */
import { expect, onTestFinished, test } from 'vitest'
import { parseAddress, push, relaunch } from '@/platform/screens'
import { orderListLink } from './orderListLink'

const zone = '/tosubcontract/membersalControl/menberprderlist/list'

// The zone's `id` is kept, but the `status` is dropped. Of several open lists the latest counts,
// and the detail screen above it is passed over.
test.each([
  ['without a list', [], '/pages/order/list/list'],
  ['from a tab of the own orders', ['/pages/order/list/list?status=waitpay'], '/pages/order/list/list'],
  ['from the orders of a zone', [`${zone}?id=4&status=waitpay`], `${zone}?id=4`],
  [
    'from the last of several lists',
    ['/pages/order/list/list', '/tosubcontract/customerorder/list/list', '/copyPage/order/detail/detail'],
    '/tosubcontract/customerorder/list/list',
  ],
])('a user who has come to an order %s gets back to the right list', (_, addresses, link) => {
  // The open screens are shared state, so they are reset even if the test fails.
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  relaunch({ path: '/', query: {} })
  for (const address of addresses) push(parseAddress(address))
  expect(orderListLink()).toBe(link)
})
