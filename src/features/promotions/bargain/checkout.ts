import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { bargainOrder } from './contract'

/** An order at the price that a bargain has reached. */
export const bargainCheckout: CheckoutKind<OrderTerms<typeof bargainOrder>> = {
  seed: orderSeeds.bargainOrderCreateData,
  endpoints: bargainOrder,
  hasForm: true,
  invoice: 'offered',
}
