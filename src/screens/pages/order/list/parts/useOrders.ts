import { ref } from 'vue'
import { orderCount, orderList } from '@/features/orders/contract'
import { useOrderPages } from '@/features/orders/list/useOrderPages'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import type { useListRoute } from './listRoute'

export const allDates = { start_time: '', end_time: '' }

/** The orders by state, word and date. */
export function useOrders(route: ReturnType<typeof useListRoute>) {
  const { member_id, salesman_id, ifAllType } = route
  const keyword = ref('')
  const dates = ref({ ...allDates })
  const customer = { ...(member_id && { member_id }), ...(salesman_id && { salesman_id }) }

  const pages = useOrderPages(orderList, route, (shown) => ({
    ...shown,
    keyword: keyword.value,
    ...dates.value,
    ...customer,
  }))

  const counts = useLoad(() => request(orderCount, { keyword: keyword.value, ...customer }), {
    succeeded: ({ code }) => code === 0,
    everyShow: ifAllType,
    lazy: !ifAllType,
  })

  /** A search is for all dates. */
  function search() {
    dates.value = { ...allDates }
    if (ifAllType) void counts.load()
    void pages.list.refresh()
  }

  return { ...pages, keyword, dates, counts, search }
}
