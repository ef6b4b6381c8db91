import { deliveredType, detailRoute } from '@/features/orders/orderRules'
import type { GroupOrder } from './contract'

/** The address of a group order's details. If the shop doesn't say how the order is delivered, it is sent by express. */
export const groupOrderLink = ({
  order_id,
  delivery_type,
}: Pick<GroupOrder, 'order_id' | 'delivery_type'>) => ({
  address: detailRoute({ order_type: deliveredType(String(delivery_type ?? 'express')) }),
  parameters: { order_id },
})
