import { detailRoute } from '@/features/orders/orderRules'
import type { GroupOrder } from './contract'

/** Virtual goods have no delivery. Without a word about it, the order is sent by express. */
const orderTypes: Partial<Record<string, number>> = { store: 2, local: 3, '': 4 }

/** Where the details of a group's order are. */
export const orderAddress = ({
  order_id,
  delivery_type,
}: Pick<GroupOrder, 'order_id' | 'delivery_type'>) => ({
  address: detailRoute({ order_type: orderTypes[String(delivery_type)] ?? 1 }),
  parameters: { order_id },
})
