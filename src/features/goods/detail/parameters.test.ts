/*
 * Checks how `readParameters` finds ids, sharer and flags in an address or a QR code. Each row
 * names just the results that matter to it.
 */
import { expect, test } from 'vitest'
import { readParameters } from './parameters'

const ordinary = { sku_id: 'sku_id' }
/**
 * `sku_id` contains `id`, so it has to stand first; otherwise "sku_id-30" would be taken for the
 * group purchase.
 */
const groupBuy = { sku_id: 'sku_id', groupbuy_id: 'id' }

// An id that isn't given becomes '0', a preview that isn't a number becomes 0, and the short name
// wins over the long one: `id` 7 over `groupbuy_id` 5.
test.each([
  ['an address', ordinary, { sku_id: '25', source_member: '7' }, { ids: { sku_id: '25' }, sharer: '7' }],
  ['a QR code', ordinary, { scene: 'sku_id-25&m-7' }, { ids: { sku_id: '25' }, sharer: '7' }],
  [
    'an encoded QR code',
    ordinary,
    { scene: 'sku_id-25%26is_test-1' },
    { ids: { sku_id: '25' }, isForTests: true },
  ],
  ['a broken QR code', ordinary, { scene: 'sku_id-%', preview: 'x' }, { ids: { sku_id: '%' }, preview: 0 }],
  ['nothing', ordinary, {}, { ids: { sku_id: '0' }, sharer: undefined, isForTests: false }],
  ['two ids', groupBuy, { scene: 'id-12&sku_id-30' }, { ids: { groupbuy_id: '12', sku_id: '30' } }],
  ['a short name', groupBuy, { groupbuy_id: '5', id: '7' }, { ids: { groupbuy_id: '7', sku_id: '0' } }],
])('a goods screen opens by %s', (_, names, query, parameters) => {
  expect(readParameters(query, names)).toMatchObject(parameters)
})
