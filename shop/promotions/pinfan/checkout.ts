/*
 * Sets up the shared group checkout for group rebates; the `pinfan` tag makes `join` draw winners
 * once a group is full.
 */
import { pinfanOrder } from '../../../src/features/promotions/pinfan/contract.ts'
import { groupCheckout } from '../groups/checkout.ts'
import { pinfans } from './offers.ts'

export const pinfanCheckout = groupCheckout({
  endpoints: pinfanOrder,
  name: '拼团返利',
  offers: pinfans,
  saleOf: (offer) => ({ promotion: 'pinfan', offer }),
})
