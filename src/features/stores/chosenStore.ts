import { stored } from '@/platform/storage'
import { noteChange } from '@/services/changes'
import { noStore, type Place } from './contract'

/** The store that the customer has chosen, kept until the next choice. */
export const chosenStore = stored('store', noStore)

/** Goods lists show the stock of the chosen store, so those on open screens are outdated now. */
export function chooseStore(store: typeof noStore) {
  chosenStore.set(store)
  noteChange()
}

const location = stored('location', { latitude: 0, longitude: 0 })

/** Where the customer is, if that is stored on the phone. */
export const ownLocation = {
  get(): Place | undefined {
    const place = location.get()
    return place?.latitude && place.longitude ? place : undefined
  },
}
