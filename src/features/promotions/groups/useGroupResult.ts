import { computed } from 'vue'
import type { Order } from '@/features/orders/contract'
import { pinfanKind } from '../pinfan/groupKind'
import { placesIn } from './groupKind'
import { useOpenGroup } from './useOpenGroup'

/**
 * What became of a paid place in a group, and where the customer follows that. Nothing for an order that will be sent like
 * any other.
 */
export function useGroupResult(order: () => Order | undefined) {
  const group = useOpenGroup(order)
  return computed(() => {
    if (group.value) {
      const { kind, place } = group.value
      // The group that he wanted to join can have filled up before he paid.
      const begun = place.pintuan_count === 1 ? '已为您开启新团' : '您已参团'
      return {
        note: `${begun}，还差${placesIn(place)}人成团`,
        text: kind.ordersName,
        route: kind.ordersRoute,
      }
    }
    const { promotion_type, order_status } = order() ?? {}
    if (promotion_type !== 'pinfan' || order_status !== -1) return undefined
    return {
      note: '本次未拼中，货款已退回，快去查看您的返利',
      text: pinfanKind.ordersName,
      route: `${pinfanKind.ordersRoute}?status=3`,
    }
  })
}
