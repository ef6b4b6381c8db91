import { orderStates, type OrderState } from '@/features/orders/contract'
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
  const { status, ...route } = readAs(useScreen().query, noListRoute)
  const firstState: OrderState = orderStates.find((state) => state === status) ?? 'all'
  return { ...route, firstState, isReadOnly: route.ifAllType || route.disable }
}
