import { chosenStore } from '@/features/stores/chosenStore'
import { personal } from '@/services/personal'
import type { ExpressType, OrderCreateData } from '../contract'

type Delivery = OrderCreateData['delivery']

/** The way of delivery that the customer has tapped last, for further orders. Buying from a goods screen removes it. */
export const lastDelivery = personal('delivery', { title: '', name: '' })

export const isPickup = ({ name }: { name?: string }) => name === 'store'

/** The store chosen in the app, if this order can be picked up there. */
function ownStore({ store_id }: ExpressType) {
  const store = chosenStore.get()
  return store_id && store?.store_id === store_id ? store : undefined
}

/** Where the order can be picked up. */
export function storesOf(type: ExpressType) {
  const stores = type.store_list ?? []
  const own = ownStore(type)
  return own && !stores.some(({ store_id }) => store_id === own.store_id) ? [own, ...stores] : stores
}

/** Changes the way of delivery. The first change to pickup also chooses a store, which then stays. */
export const deliveryBy = (type: ExpressType, { store_id = 0 }: Delivery = {}): Delivery => ({
  store_id: store_id || (isPickup(type) ? (ownStore(type) ?? storesOf(type)[0])?.store_id : 0) || 0,
  delivery_type: type.name,
  delivery_type_name: type.title,
})

/**
 * The way that the customer has chosen for this order, otherwise `lastDelivery`, otherwise the first: whichever is still offered.
 * If pickup is the first way in the list, the order has a store even if it is delivered.
 */
export function firstDelivery(types: ExpressType[], chosen: Delivery = {}): Delivery {
  const [first] = types
  if (!first) return {}
  const named = (wanted?: string) => types.find(({ name }) => name === wanted)
  const type = named(chosen.delivery_type) ?? named(lastDelivery.get()?.name) ?? first
  const stores = types.filter(isPickup).flatMap(storesOf)
  const isOffered = stores.some(({ store_id }) => store_id === chosen.store_id)
  return deliveryBy(type, isOffered ? chosen : deliveryBy(first))
}
