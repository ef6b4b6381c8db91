import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { bargainLaunch, bargainOrder } from './contract'

/** An order at the price that a bargain has reached. */
export const bargainCheckout: CheckoutKind<OrderTerms<typeof bargainOrder>> = {
  seed: orderSeeds.bargainOrderCreateData,
  endpoints: bargainOrder,
  listing: ({ launch_id }) => ({ path: bargainLaunch.path, fields: { id: launch_id }, id: 'order_id' }),
  hasForm: true,
  invoice: 'offered',
}
