/*
 * Ties the filters of the order list to its requests. The words, dates and customer are read anew
 * for each page request, so a filter has to change before the list is refreshed; search therefore
 * resets the dates first.
 */
import { orderCount, orderList } from '@/features/orders/contract'
import { useOrderPages } from '@/features/orders/list/useOrderPages'
import { request } from '@/services/request'
import { useFilter } from '@/ui/lists/useFilter'
import { useSearchWords } from '@/ui/lists/useSearchWords'
import { useLoad } from '@/ui/states/useLoad'
import type { useListRoute } from './listRoute'

const allDates = { start_time: '', end_time: '' }
export type OrderDates = typeof allDates

/** The orders by state, word and date. */
export function useOrders(route: ReturnType<typeof useListRoute>) {
  const { member_id, salesman_id, ifAllType } = route
  const { keyword, searched, search } = useSearchWords(() => {
    // A search is for all dates.
    dates.take(allDates)
    if (ifAllType) void counts.load()
    void pages.list.refresh()
  })
  const dates = useFilter(allDates)
  // Empty ids are left out altogether, so customers who look at their own orders send neither
  // field.
  const customer = { ...(member_id && { member_id }), ...(salesman_id && { salesman_id }) }

  const pages = useOrderPages(orderList, route, (shown) => ({
    ...shown,
    keyword: searched.value,
    ...dates.values,
    ...customer,
  }))

  // Loads at once only for a salesman's view; otherwise nothing is counted.
  const counts = useLoad(() => request(orderCount, { keyword: searched.value, ...customer }), {
    lazy: !ifAllType,
  })

  return { ...pages, keyword, dates, counts, search }
}
