/*
 * Keeps the addresses of all customers in one list in memory, which the functions returned by
 * `createAddresses` share. Callers first get an entry from `find` or `of` and then pass that same
 * object on, because `remove` recognises it by identity and `edit` changes it in place. Adding and
 * editing both end in `makeDefault` when a default has to move.
 */
import type { MemberAddress } from '../../src/features/address/contract.ts'
import { Refusal } from '../refusal.ts'
import { placeOf } from './regions.ts'

interface OwnedAddress extends MemberAddress {
  member_id: number
}

/** 1 for ordinary delivery, 2 for local delivery by the shop. */
type AddressKind = MemberAddress['type']

const pharmacy = {
  name: '周康宁',
  mobile: '13800000101',
  telephone: '',
  province_id: 330000,
  city_id: 330100,
  district_id: 330106,
  full_address: '浙江省-杭州市-西湖区',
  address: '示例路 18 号 康宁大药房',
  latitude: 0,
  longitude: 0,
}
const clinic = { ...pharmacy, name: '孙济仁', mobile: '13800000104', address: '示例巷 6 号 济仁诊所' }
/**
 * The place is spread after the pharmacy's fields so that it replaces their region: 540222 gives
 * the city 540200 and the province 540000.
 */
const warehouse = {
  ...pharmacy,
  ...placeOf({ district_id: 540222 }),
  name: '周小宁',
  telephone: '0892-88880003',
  address: '示例大道 3 号仓库',
  latitude: 28.91,
  longitude: 89.6,
}

interface Resident {
  member_id: number
  realname: string
  nickname: string
  district_id: number
}

/** The address books of all customers. In each, one address of a kind is the default. */
export function createAddresses(clients: readonly Resident[]) {
  // Replaced as a whole on removal, so nothing may hold on to the array itself.
  let addresses: OwnedAddress[] = []
  // Counts across all customers and never goes back, so the id of a removed address isn't given
  // out again.
  let lastId = 0

  const of = (member_id: number, type: AddressKind) =>
    addresses.filter((address) => address.member_id === member_id && address.type === type)

  // An id from another customer's book is refused just like an unknown one. A missing id becomes
  // NaN, which equals nothing.
  function find(member_id: number, id?: string | number) {
    const address = addresses.find((other) => other.member_id === member_id && other.id === Number(id))
    if (!address) throw new Refusal('收货地址不存在')
    return address
  }

  // Clears the flag on the customer's other addresses of the same kind; those of the other kind
  // keep theirs.
  function makeDefault({ member_id, id, type }: OwnedAddress) {
    for (const address of of(member_id, type)) address.is_default = address.id === id ? 1 : 0
  }

  function add(member_id: number, fields: Omit<MemberAddress, 'id'>) {
    const address = { ...fields, member_id, id: ++lastId }
    addresses.push(address)
    // The address is already in the list here, so a length of 1 means it is the first of its kind.
    // It then becomes the default even if that wasn't asked for.
    if (fields.is_default || of(member_id, address.type).length === 1) makeDefault(address)
  }

  for (const type of [1, 2]) {
    add(101, { ...pharmacy, type, is_default: 1 })
    add(104, { ...clinic, type, is_default: 1 })
  }
  add(101, { ...warehouse, type: 1, is_default: 0 })
  for (const client of clients) {
    const { member_id, realname, nickname } = client
    const address = { name: realname, mobile: `13800000${member_id}`, address: `示例街 9 号 ${nickname}` }
    add(member_id, { ...pharmacy, ...address, ...placeOf(client), type: 1, is_default: 1 })
  }

  return {
    of,
    find,
    makeDefault,
    add,
    defaultOf: (member_id: number, type: AddressKind) =>
      of(member_id, type).find(({ is_default }) => is_default),
    edit(address: OwnedAddress, fields: Omit<MemberAddress, 'id' | 'type'>) {
      // An address stays the default until a different one is chosen.
      const is_default = address.is_default || fields.is_default
      // The flag comes last, or a 0 in `fields` would leave the kind without a default.
      Object.assign(address, fields, { is_default })
      if (is_default) makeDefault(address)
    },
    remove(address: OwnedAddress) {
      // The first address of a kind is its default, so the last one left can't be removed either.
      if (address.is_default) throw new Refusal('默认地址，不能删除')
      addresses = addresses.filter((other) => other !== address)
    },
  }
}
