import { openScreens, parseAddress, topScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { ownRoute, redirectTo } from '@/services/navigation'
import { personal } from '@/services/personal'
import { noAddress, type MemberAddress } from './contract'

/**
 * The route of the checkout that waits for an address. The address book keeps it here, so that it lasts while the user
 * logs in. Every checkout removes it whenever it shows.
 */
export const addressBack = stored('addressBack', '')

/**
 * Where an address book leads that was opened for `given`, or else for a checkout that still is among the open screens. When
 * that was left, the address book is a plain one.
 */
export function wayBack(given: string | undefined) {
  const route = ownRoute(given)
  if (route) {
    addressBack.set(route)
    return route
  }
  const kept = ownRoute(addressBack.get())
  const isOpen = kept && openScreens.value.some(({ path }) => path === parseAddress(kept).path)
  return isOpen ? kept : undefined
}

/**
 * The coordinates of an address, which don't count for another region or street. A remark behind the street may come and go:
 * lost coordinates can't be entered again.
 */
export const locationOf = (
  { latitude, longitude, ...known }: MemberAddress,
  now: Pick<MemberAddress, 'province_id' | 'city_id' | 'district_id' | 'address'>,
) => {
  const isThere =
    known.province_id === now.province_id &&
    known.city_id === now.city_id &&
    known.district_id === now.district_id &&
    (now.address.startsWith(known.address) || known.address.startsWith(now.address))
  return isThere ? { latitude, longitude } : { latitude: 0, longitude: 0 }
}

/** The filled-in form of an address, for the time that its location is chosen on a map. */
export const addressDraft = personal('addressInfo', noAddress)

/**
 * Opens the address book for the checkout on top. The customer comes back with the chosen address as his default one,
 * so the checkout has to load again when it shows. `isLocal` tells whether the shop delivers itself; checkouts without
 * delivery types leave it out.
 */
export const openAddressBook = (isLocal?: boolean) =>
  redirectTo('/otherpages/member/address/address', {
    back: topScreen.value.path,
    ...(isLocal !== undefined && { local: Number(isLocal), type: isLocal ? 2 : 1 }),
  })
