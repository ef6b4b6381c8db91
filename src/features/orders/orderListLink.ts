import { formatAddress, openScreens, withParameters } from '@/platform/screens'

/** The lists that can contain an order: the customer's own, and those of the staff who serve the customer. */
const lists = [
  '/pages/order/list/list',
  '/tosubcontract/customerorder/list/list',
  '/tosubcontract/membersalControl/menberprderlist/list',
]

/**
 * The address of the list from which the user has come to an order, or else of the user's own orders. It names the zone, but no
 * state, because the order may have a new one.
 */
export function orderListLink() {
  const list = openScreens.value.findLast(({ path }) => lists.includes(path))
  if (!list) return '/pages/order/list/list'
  return formatAddress(withParameters({ path: list.path, query: {} }, { id: list.query.id }))
}
