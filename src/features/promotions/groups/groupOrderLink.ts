import { deliveredType, detailRoute } from '@/features/orders/orderRules'
import type { GroupOrder } from './contract'

/** Where the details of a group's order are. Without a word about its delivery, it is sent by express. */
export const groupOrderLink = ({
  order_id,
  delivery_type,
}: Pick<GroupOrder, 'order_id' | 'delivery_type'>) => ({
  address: detailRoute({ order_type: deliveredType(String(delivery_type ?? 'express')) }),
  parameters: { order_id },
})
