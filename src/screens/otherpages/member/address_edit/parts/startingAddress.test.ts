/*
 * Checks the data that the address form starts with by calling `startingAddress` directly, without
 * a screen. A draft is set first because a place from a map continues it, while a new address
 * ignores it. The replaced `fetch` decides which region the shop finds for the location.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { addressDraft } from '@/features/address/addressBook'
import { noAddress } from '@/features/address/contract'
import { startingAddress } from './startingAddress'

/**
 * The empty district is dropped when the names are joined, which gives 浙江省-杭州市 without a trailing
 * dash.
 */
const found = {
  province: '浙江省',
  city: '杭州市',
  district: '',
  province_id: 33,
  city_id: 3301,
  district_id: 0,
}
const place = { name: '示例大厦', latng: '30.25,120.13' }

test.each([
  ['a new address', {}, { type: 1, is_default: 1, address: '' }],
  ['a new address for local delivery', { type: '2' }, { type: 2, is_default: 1, address: '' }],
  [
    'a place from a map',
    place,
    {
      type: 2,
      name: '周宁',
      address: '示例大厦',
      full_address: '浙江省-杭州市',
      city_id: 3301,
      latitude: 30.25,
      longitude: 120.13,
    },
  ],
])('the form begins with %s', async (_, query, address) => {
  onTestFinished(() => addressDraft.remove())
  addressDraft.set({ ...noAddress, name: '周宁', full_address: '北京市' })
  vi.stubGlobal('fetch', async () => Response.json({ code: 0, data: found }))
  expect((await startingAddress(query)).data).toMatchObject(address)
})

test('a place whose region the shop doesn’t know keeps the region that was chosen before', async () => {
  onTestFinished(() => addressDraft.remove())
  addressDraft.set({ ...noAddress, full_address: '浙江省-宁波市-海曙区', city_id: 3302 })
  // A negative code leaves the found region out, so the draft's region and city 3302 remain, while
  // the street still becomes the chosen place.
  vi.stubGlobal('fetch', async () => Response.json({ code: -1, message: '数据有误' }))
  expect((await startingAddress(place)).data).toMatchObject({
    full_address: '浙江省-宁波市-海曙区',
    city_id: 3302,
    address: '示例大厦',
  })
})
