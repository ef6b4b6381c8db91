import { endpoint, typed } from '../../services/endpoint.ts'

/** A physical store. */
export type StoreRecord = typeof noStore
export const noStore = {
  store_id: 0,
  store_name: '',
  store_image: '',
  open_date: '',
  full_address: '',
  address: '',
  /** In kilometres. */
  distance: 0,
  telphone: '',
  /** GCJ-02 degrees. */
  latitude: 0,
  longitude: 0,
}

export const storeInfo = endpoint('/api/store/info', {
  fields: typed<{ store_id: number }>(),
  data: noStore,
})
