import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

export type Region = typeof noRegion
const noRegion = { id: 0, name: '' }

/** The regions below `pid`; 0 for the provinces. */
export const regionList = endpoint('/api/address/lists', {
  fields: typed<{ pid: number }>(),
  data: optional([noRegion]),
})

/** Where an order goes to. */
export const noDestination = {
  id: 0,
  /** The consignee. */
  name: '',
  mobile: '',
  /** The region's names, joined by "-". */
  full_address: '',
  /** Street and building. */
  address: '',
}

/** A delivery address in the address book. */
export type MemberAddress = typeof noAddress
export const noAddress = {
  ...noDestination,
  /** The fixed-line number. */
  telephone: '',
  /** The region; 0 where there is none. */
  province_id: 0,
  city_id: 0,
  district_id: 0,
  /** 0 when unknown. */
  latitude: 0,
  longitude: 0,
  /** 1: the address that checkouts deliver to. Each kind has its own. */
  is_default: 0,
  /** The kind: 1 for ordinary delivery, 2 for local delivery by the shop. */
  type: 1,
}

type AddressFields = Omit<MemberAddress, 'id'> & { community_id: 0 }

export const addressPage = endpoint('/api/memberaddress/page', {
  fields: typed<{ type: number } & PageFields>(),
  data: pageOf(noAddress),
})

export const addressInfo = endpoint('/api/memberaddress/info', {
  needs: true,
  anyCode: true,
  fields: typed<{ id: number | string }>(),
  data: optional(noAddress),
})

export const addAddress = endpoint('/api/memberaddress/add', { strict: true, fields: typed<AddressFields>() })

export const editAddress = endpoint('/api/memberaddress/edit', {
  strict: true,
  fields: typed<AddressFields & { id: number }>(),
})

/** `data` is above 0 when the address has become the default one. */
export const setDefaultAddress = endpoint('/api/memberaddress/setdefault', {
  fields: typed<{ id: number }>(),
  data: 0,
})

export const deleteAddress = endpoint('/api/memberaddress/delete', {
  strict: true,
  fields: typed<{ id: number }>(),
})

/** The region of a location, given as "latitude,longitude". Parts may be missing. */
export const regionOfLocation = endpoint('/api/memberaddress/tranAddressInfo', {
  strict: true,
  fields: typed<{ latlng: string }>(),
  data: { province: '', city: '', district: '', province_id: 0, city_id: 0, district_id: 0 },
})
