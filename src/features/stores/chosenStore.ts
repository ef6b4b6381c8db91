import { stored } from '@/platform/storage'
import { noStore } from './contract'

/** The store that the customer has chosen; it stays until he chooses another. */
export const chosenStore = stored('store', noStore)

/** Where the customer is, as far as he has let the app know. */
export const ownLocation = stored('location', { latitude: 0, longitude: 0 })
