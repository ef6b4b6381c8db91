import type { orderSeeds } from '@/features/goods/sku/orderSeeds'
import type { PaySource } from '@/features/payment/paySource'
import type { GroupKind } from './groupKind'

/** The payment of a place in a group. Who has just begun one gets to where he invites friends. */
export const groupPayment = (
  seed: typeof orderSeeds.pintuanOrderCreateData,
  { ordersRoute }: Pick<GroupKind, 'ordersRoute'>,
) => ({
  get paySource(): PaySource {
    return seed.get()?.group_id ? '' : ordersRoute
  },
})
