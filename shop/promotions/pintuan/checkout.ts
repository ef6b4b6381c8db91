/*
 * Sets up the shared group checkout for plain group purchases, whose `pintuan` tag means that a
 * full group completes without a draw.
 */
import { pintuanOrder } from '../../../src/features/promotions/pintuan/contract.ts'
import { groupCheckout } from '../groups/checkout.ts'
import { pintuans } from './offers.ts'

export const pintuanCheckout = groupCheckout({
  endpoints: pintuanOrder,
  name: '拼团',
  offers: pintuans,
  saleOf: (offer) => ({ promotion: 'pintuan', offer }),
})
