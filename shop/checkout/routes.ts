/*
 * Sets up the ordinary checkout, which allows no invoice and so drops one that is sent, and
 * answers requests for the settlement types.
 */
import { ordinaryOrder, settlementTypes } from '../../src/features/checkout/contract.ts'
import * as orders from '../orders/settlementTypes.ts'
import { ok, on } from '../protocol.ts'
import { routesFor } from './routesFor.ts'
import { readBasket } from './seed.ts'

export const checkoutRoutes = [
  ...routesFor({
    endpoints: ordinaryOrder,
    allows: ['coupons', 'points', 'card', 'receipt', 'form'],
    read: readBasket,
  }),
  on(settlementTypes, () => ok(orders.settlementTypes)),
]
