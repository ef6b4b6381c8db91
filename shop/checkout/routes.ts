import { ordinaryOrder, settlementTypes } from '../../src/features/checkout/contract.ts'
import type { Endpoint } from '../../src/services/endpoint.ts'
import { createOrder } from '../orders/life.ts'
import * as orders from '../orders/settlementTypes.ts'
import { ok, on, type Call } from '../protocol.ts'
import { calculationOf, proposalOf } from './proposal.ts'
import { checkPurchase, draftOf, purchaseOf, type ReadBasket } from './purchase.ts'
import { readBasket } from './seed.ts'

type Ordinary = typeof ordinaryOrder

/** The endpoints of any checkout. What is bought stands in fields of its own, which `basketOf` reads. */
type CheckoutEndpoints = {
  [Name in keyof Ordinary]: Ordinary[Name] extends Endpoint<object, infer Data, infer Extra>
    ? Endpoint<object, Data, Extra>
    : never
}

/** Answers one kind of checkout. */
function routesFor(endpoints: CheckoutEndpoints, basketOf: (call: Call<object>) => ReadBasket) {
  const purchase = (call: Call<object>) => purchaseOf(call, basketOf(call))
  return [
    on(endpoints.payment, (call) => ok(proposalOf(purchase(call)))),
    on(endpoints.calculate, (call) => ok(calculationOf(purchase(call)))),
    on(endpoints.verify, (call) => {
      checkPurchase(purchase(call))
      return ok()
    }),
    on(endpoints.create, (call) => {
      const { shop } = call
      const { member_id } = call.member()
      const request = JSON.stringify({ ...call.fields, token: member_id })
      const known = shop.orders.createdBy(request)
      if (known) return ok(known.out_trade_no)
      const wanted = purchase(call)
      checkPurchase(wanted)
      const order = createOrder(shop, draftOf(wanted, request))
      shop.carts.remove(member_id, wanted.basket.cart_ids)
      return ok(order.out_trade_no)
    }),
  ]
}

export const checkoutRoutes = [
  ...routesFor(ordinaryOrder, (call) => (viewer) => readBasket(call.fields, viewer, call.member().member_id)),
  on(settlementTypes, () => ok(orders.settlementTypes)),
]
