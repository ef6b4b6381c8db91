import { formatAddress, openScreens, withParameters } from '@/platform/screens'

/** The lists in which an order can stand: the customer's own, and those of who serves him. */
const lists = [
  '/pages/order/list/list',
  '/tosubcontract/customerorder/list/list',
  '/tosubcontract/membersalControl/menberprderlist/list',
]

/**
 * The address of the list from which the user has come to an order, or else of his own. It names the zone, but no state: the
 * order may have got another one.
 */
export function orderListLink() {
  const list = openScreens.value.findLast(({ path }) => lists.includes(path))
  if (!list) return '/pages/order/list/list'
  return formatAddress(withParameters({ path: list.path, query: {} }, { id: list.query.id }))
}
