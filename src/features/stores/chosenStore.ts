import { stored } from '@/platform/storage'
import { noStore } from './contract'

/** The store that the customer has chosen; it stays until he chooses another. */
export const chosenStore = stored('store', noStore)
