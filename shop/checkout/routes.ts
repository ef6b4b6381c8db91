import { ordinaryOrder, settlementTypes } from '../../src/features/checkout/contract.ts'
import type { Endpoint } from '../../src/services/endpoint.ts'
import { createOrder } from '../orders/life.ts'
import * as orders from '../orders/settlementTypes.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { readChoices } from './choices.ts'
import { calculationOf, proposalOf } from './proposal.ts'
import { checkPurchase, draftOf, purchaseOf, type ReadBasket } from './purchase.ts'
import { refuseOrder } from './refusals.ts'
import { readBasket } from './seed.ts'

type Ordinary = typeof ordinaryOrder

/** The endpoints of any checkout. What is bought stands in fields of its own, which `basketOf` reads. */
type CheckoutEndpoints = {
  [Name in keyof Ordinary]: Ordinary[Name] extends Endpoint<object, infer Data, infer Extra>
    ? Endpoint<object, Data, Extra>
    : never
}

/** Of what stands in the way of an order, the app only tells reasons with an `error_code`. */
function explained<Result>(act: () => Result): Result {
  try {
    return act()
  } catch (error) {
    if (!(error instanceof Refusal) || error.code !== -1 || error.data) throw error
    throw refuseOrder('choice', error.message)
  }
}

/** Answers one kind of checkout. */
function routesFor(endpoints: CheckoutEndpoints, basketOf: (call: Call<object>) => ReadBasket) {
  const purchase = (call: Call<object>) => purchaseOf(call, basketOf(call))
  return [
    on(endpoints.payment, (call) => ok(proposalOf(purchase(call)))),
    on(endpoints.calculate, (call) => ok(calculationOf(purchase(call)))),
    on(endpoints.verify, (call) => {
      explained(() => checkPurchase(purchase(call)))
      return ok()
    }),
    on(endpoints.create, (call) => {
      const { shop } = call
      const member = call.member()
      const known = shop.orders.createdBy(member, readChoices(call.fields).order_key)
      if (known) return ok(known.out_trade_no)
      return explained(() => {
        const wanted = purchase(call)
        checkPurchase(wanted)
        const order = createOrder(shop, draftOf(wanted))
        shop.carts.remove(member.member_id, wanted.basket.cart_ids)
        return ok(order.out_trade_no)
      })
    }),
  ]
}

export const checkoutRoutes = [
  ...routesFor(ordinaryOrder, (call) => (viewer) => readBasket(call.fields, viewer, call.member().member_id)),
  on(settlementTypes, () => ok(orders.settlementTypes)),
]
