import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** A physical store where orders can be collected. */
export type PickupStore = typeof noPickupStore
export const noPickupStore = {
  store_id: 0,
  store_name: '',
  store_image: '',
  open_date: '',
  full_address: '',
  address: '',
  /** In kilometres. */
  distance: 0,
}

/** A store as the list of stores and its own screen show it. */
export type StoreRecord = typeof noStore
export const noStore = {
  ...noPickupStore,
  telphone: '',
  /** GCJ-02 degrees. */
  latitude: 0,
  longitude: 0,
}

/** Where the customer is, for the distances. */
export interface Place {
  latitude?: number
  longitude?: number
}

/** If no store has this id, the shop sends its usual one. */
export const storeInfo = endpoint('/api/store/info', {
  fields: typed<Place & { store_id: number }>(),
  data: optional(noStore),
})
export const storePage = endpoint('/api/store/page', {
  fields: typed<Place & PageFields>(),
  data: pageOf(noStore),
})
