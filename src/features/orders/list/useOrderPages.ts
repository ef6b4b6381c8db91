import { ref } from 'vue'
import { onPaymentEnd } from '@/features/payment/paymentsUnderWay'
import { onShow } from '@/platform/screens'
import type { Endpoint, PageFields } from '@/services/endpoint'
import { usePagedList } from '@/ui/lists/usePagedList'
import { orderStates, type noOrderPage, type OrderListFields, type OrderState } from '../contract'
import { withEnd } from '../orderRules'

type Shown = Omit<OrderListFields, keyof PageFields>

/**
 * Orders by state, page by page. The route names the first state. If it also names an order, the list shows only that one, until
 * the user comes back to the list. `fields` adds further fields to the request.
 */
export function useOrderPages<Fields extends OrderListFields>(
  endpoint: Endpoint<Fields, typeof noOrderPage, object>,
  route: { status: string; order_id: string },
  fields: (shown: Shown) => Omit<Fields, keyof PageFields>,
) {
  const orderStatus = ref<OrderState>(orderStates.find((state) => state === route.status) ?? 'all')
  let order_id: number | string = route.order_id || 0
  const list = usePagedList(endpoint, {
    rows: ({ data, timestamp }) => data.list.map((order) => withEnd(order, timestamp, data.auto_close)),
    id: ({ order_id: id }) => id,
    fields: () => fields({ order_status: orderStatus.value, order_id }),
    received() {
      order_id = 0
    },
  })
  onPaymentEnd(list.reload)
  let isNarrowed = Boolean(order_id)
  onShow(() => {
    if (!isNarrowed || !list.page) return
    isNarrowed = false
    void list.refresh()
  })
  return { orderStatus, list }
}
