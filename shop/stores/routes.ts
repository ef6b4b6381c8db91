import { storeInfo, storePage } from '../../src/features/stores/contract.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { storesNear } from './stores.ts'

/** Where the customer is, if the app sends it. */
function placeOf({ latitude, longitude }: { latitude?: string; longitude?: string }) {
  const place = { latitude: Number(latitude), longitude: Number(longitude) }
  return place.latitude && place.longitude ? place : undefined
}

export const storeRoutes = [
  on(storePage, ({ fields }) => ok(pageOf(storesNear(placeOf(fields)), fields))),

  /** For an unknown store, answers with the nearest one. */
  on(storeInfo, ({ fields }) => {
    const stores = storesNear(placeOf(fields))
    return ok(stores.find(({ store_id }) => store_id === Number(fields.store_id)) ?? stores[0])
  }),
]
