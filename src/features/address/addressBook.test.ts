/*
 * Checks when the coordinates of an address survive an edit, which kind of addresses a checkout
 * asks for, and where a chosen address leads back to. The last two put screens on the app's stack
 * with `relaunch` and `push`, then look at the top screen or at the route that `wayBack` returns.
 */
import { expect, onTestFinished, test } from 'vitest'
import { parseAddress, push, relaunch, topScreen } from '@/platform/screens'
import { addressBack, locationOf, openAddressBook, wayBack } from './addressBook'
import { noAddress } from './contract'

const place = { province_id: 33, city_id: 3301, district_id: 330106, address: '示例路 2 号（后门收货）' }
const known = { ...noAddress, ...place, latitude: 30.25, longitude: 120.13 }

// The street is compared by its beginning, in both directions, so a longer and a shorter text both
// keep 30.25. “示例路 3 号” and the known street differ before either ends, so the location falls back
// to 0, which means unknown.
test.each([
  ['is kept for the same place', {}, 30.25],
  ['is kept with more behind the street', { address: '示例路 2 号（后门收货），周末不收' }, 30.25],
  ['is kept with less behind the street', { address: '示例路 2 号' }, 30.25],
  ['isn’t used in a different region', { district_id: 330108 }, 0],
  ['isn’t used for a different street', { address: '示例路 3 号' }, 0],
])('the location of an address %s', (_, change, latitude) => {
  expect(locationOf(known, { ...place, ...change }).latitude).toBe(latitude)
})

// The numbers that `openAddressBook` passes are read back from the query as texts: `true` gives
// `local` '1' and `type` '2'.
test.each([
  ['that the shop delivers itself', true, { local: '1', type: '2' }],
  ['that a carrier delivers', false, { local: '0', type: '1' }],
  ['without delivery types', undefined, {}],
])('the address book gets the kind of addresses for an order %s', (_, isLocal, kind) => {
  const path = '/copyPage/order/payment/payment'
  relaunch({ path, query: {} })
  openAddressBook(isLocal)
  expect(topScreen.value).toMatchObject({ path: '/otherpages/member/address/address' })
  expect(topScreen.value.query).toEqual({ back: path, ...kind })
})

// The kept checkout is the same in each row. A usable link wins over it; otherwise it counts only
// while a screen with its path is open. The address outside the app is no route, so that row falls
// back to the kept checkout, which isn't open.
test.each([
  [
    'the screen that the link names',
    '/pages/order/list/list?status=waitpay',
    [],
    '/pages/order/list/list?status=waitpay',
  ],
  [
    'the checkout that waits for it',
    undefined,
    ['/copyPage/order/payment/payment?a=1'],
    '/copyPage/order/payment/payment?a=1',
  ],
  ['no checkout that was closed', undefined, ['/pages/goods/list/list'], undefined],
  ['nothing outside the app', 'https://evil.example/', [], undefined],
])('a chosen address leads back to %s', (_, given, below, back) => {
  // Registered before the value is set, so that a failed expectation can't leave the kept route to
  // the next row.
  onTestFinished(() => addressBack.remove())
  addressBack.set('/copyPage/order/payment/payment?a=1')
  relaunch({ path: '/', query: {} })
  for (const address of [...below, '/otherpages/member/address/address']) push(parseAddress(address))
  expect(wayBack(given)).toBe(back)
})
