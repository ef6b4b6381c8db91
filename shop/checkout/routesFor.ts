/*
 * Turns one kind of checkout into its routes, which share a path: the request fields become a
 * purchase, and that purchase is then shown, calculated, checked or ordered. The verify and create
 * routes run checkPurchase on it, and a kind without a verify endpoint gets no such route.
 */
import { createOrder } from '../orders/life.ts'
import { ok, on, type Call, type Route } from '../protocol.ts'
import type { CheckoutKind, Result } from './kind.ts'
import { calculationOf, proposalOf } from './proposal.ts'
import { checkPurchase, draftOf, purchaseOf, type Purchase, type Wish } from './purchase.ts'

function order(purchase: Purchase) {
  const { shop, basket } = purchase
  return createOrder(shop, draftOf(purchase), basket.paid)
}

/** Buys what the fields of a request say. Every call creates a new order. */
export function buy(call: Wish, kind: CheckoutKind): Result {
  const purchase = purchaseOf(call, kind)
  checkPurchase(purchase)
  // A basket that brings its own `create` replaces the ordinary order.
  const result = (purchase.basket.create ?? order)(purchase)
  // This comes after the order, so a refusal thrown before leaves the cart as it was.
  call.shop.carts.remove(call.member().member_id, purchase.basket.cart_ids ?? [])
  return result
}

/** Answers one kind of checkout. */
export function routesFor(kind: CheckoutKind): Route[] {
  const { payment, calculate, verify, create } = kind.endpoints
  const check = (call: Call<object>) => checkPurchase(purchaseOf(call, kind))
  return [
    on(payment, (call) => ok(proposalOf(purchaseOf(call, kind), kind.isFlat))),
    on(calculate, (call) => {
      const calculation = calculationOf(purchaseOf(call, kind))
      return ok(kind.proposesAddress ? { ...calculation, member_address: undefined } : calculation)
    }),
    ...(verify ? [on(verify, (call) => (check(call), ok()))] : []),
    on(create, (call) => ok(buy(call, kind).out_trade_no)),
  ]
}
