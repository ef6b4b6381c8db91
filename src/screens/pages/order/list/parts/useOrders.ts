import { ref } from 'vue'
import { orderCount, orderList } from '@/features/orders/contract'
import { request } from '@/services/request'
import { usePagedList } from '@/ui/lists/usePagedList'
import { useLoad } from '@/ui/states/useLoad'
import type { useListRoute } from './listRoute'

export const allDates = { start_time: '', end_time: '' }

/** The orders by state, word and date. */
export function useOrders(route: ReturnType<typeof useListRoute>) {
  const { firstState, member_id, salesman_id, ifAllType } = route
  const orderStatus = ref(firstState)
  const keyword = ref('')
  const dates = ref({ ...allDates })
  const customer = { ...(member_id && { member_id }), ...(salesman_id && { salesman_id }) }

  let order_id: number | string = route.order_id || 0
  const autoClose = ref(0)
  const list = usePagedList(orderList, {
    fields: () => ({
      order_status: orderStatus.value,
      order_id,
      keyword: keyword.value,
      ...dates.value,
      ...customer,
    }),
    received({ data }) {
      order_id = 0
      autoClose.value = data.auto_close
    },
  })

  const counts = useLoad(() => request(orderCount, { keyword: keyword.value, ...customer }), {
    succeeded: ({ code }) => code === 0,
    everyShow: ifAllType,
    lazy: !ifAllType,
  })

  /** A search is for all dates. */
  function search() {
    dates.value = { ...allDates }
    if (ifAllType) void counts.load()
    void list.refresh()
  }

  return { orderStatus, keyword, dates, autoClose, list, counts, search }
}
