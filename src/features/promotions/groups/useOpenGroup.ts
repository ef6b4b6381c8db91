import { computed } from 'vue'
import type { Order } from '@/features/orders/contract'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'
import { pinfanKind } from '../pinfan/groupKind'
import { pintuanKind } from '../pintuan/groupKind'

/** The customer's place in the group of an order, as long as that takes more members: he can invite friends then. */
export function useOpenGroup(order: () => Pick<Order, 'order_id' | 'promotion_type'> | undefined) {
  const kind = computed(() =>
    [pintuanKind, pinfanKind].find(({ addon: [name] }) => name === order()?.promotion_type),
  )
  const open = useLoad(
    () =>
      request((kind.value ?? pintuanKind).endpoints.orders, { page: 1, page_size: 100, pintuan_status: 2 }),
    { membersOnly: true, when: () => kind.value !== undefined },
  )
  return computed(() => {
    const place = open.data?.list.find(({ order_id }) => order_id === order()?.order_id)
    return kind.value && place && { kind: kind.value, place }
  })
}
