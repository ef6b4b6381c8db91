import { openScreens, parseAddress, topScreen } from '@/platform/screens'
import { stored } from '@/platform/storage'
import { ownRoute, redirectTo } from '@/services/navigation'
import { personal } from '@/services/personal'
import { noAddress, type MemberAddress } from './contract'

/**
 * The route of the checkout that waits for an address. The address book keeps it here, so that it lasts while the user logs
 * in. It is removed whenever a checkout shows.
 */
export const addressBack = stored('addressBack', '')

/**
 * The route that a chosen address leads back to: the `given` one, or that of a waiting checkout that is still open. Without
 * either, the address book stays open.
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
 * The coordinates of an address, unless its region or street has changed. A changed remark after the street keeps them,
 * because users can't enter lost coordinates again.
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

/** The filled-in form of an address, while its location is being chosen on a map. */
export const addressDraft = personal('addressInfo', noAddress)

/**
 * Opens the address book for the checkout on top. The chosen address becomes the customer's default one, so the checkout has
 * to load again when it shows. `isLocal` says whether the shop delivers the order itself. Checkouts without delivery types
 * leave it out.
 */
export const openAddressBook = (isLocal?: boolean) =>
  redirectTo('/otherpages/member/address/address', {
    back: topScreen.value.path,
    ...(isLocal !== undefined && { local: Number(isLocal), type: isLocal ? 2 : 1 }),
  })
