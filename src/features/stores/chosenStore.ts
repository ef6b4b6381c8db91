import { stored } from '@/platform/storage'
import { noteChange } from '@/services/changes'
import { noStore, type Place } from './contract'

/** The store that the customer has chosen; it stays until he chooses another. */
export const chosenStore = stored('store', noStore)

/** Goods lists have the stock of the chosen store. */
export function chooseStore(store: typeof noStore) {
  chosenStore.set(store)
  noteChange()
}

const location = stored('location', { latitude: 0, longitude: 0 })

/** Where the customer is, as far as he has let the app know. */
export const ownLocation = {
  get(): Place | undefined {
    const place = location.get()
    return place?.latitude && place.longitude ? place : undefined
  },
}
