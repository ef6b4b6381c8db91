import { readAs } from '@/platform/json'
import { useScreen } from '@/platform/screens'

const noListRoute = {
  status: '',
  /** Begins with only this order. */
  order_id: '',
  /** A salesman sees a customer's orders, with their number in each state. */
  ifAllType: false,
  /** The orders can only be looked at. */
  disable: false,
  member_id: '',
  salesman_id: '',
}

export function useListRoute() {
  const route = readAs(useScreen().query, noListRoute)
  return { ...route, isReadOnly: route.ifAllType || route.disable }
}
