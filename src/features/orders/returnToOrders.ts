import { formatAddress, openScreens } from '@/platform/screens'
import { returnTo } from '@/services/navigation'

/** The lists in which an order can stand: the customer's own, and those of who serves him. */
const lists = [
  '/pages/order/list/list',
  '/tosubcontract/customerorder/list/list',
  '/tosubcontract/membersalControl/menberprderlist/list',
]

/** Goes back to the list from which the user has come to an order; without one, his own takes the place of the screen. */
export function returnToOrders() {
  const list = openScreens.value.findLast(({ path }) => lists.includes(path))
  returnTo(list ? formatAddress(list) : '/pages/order/list/list')
}
