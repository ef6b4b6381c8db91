import type { Member } from '../account/members.ts'
import { createOrder } from '../orders/life.ts'
import { ok, on, type Call, type Route } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { readChoices } from './choices.ts'
import type { CheckoutKind, Result } from './kind.ts'
import { calculationOf, proposalOf } from './proposal.ts'
import { checkPurchase, draftOf, purchaseOf, type Purchase, type Wish } from './purchase.ts'
import { refuseOrder } from './refusals.ts'

/** A refusal with an `error_code` says that there is no order, which the app asks for after a lost answer. */
function explained<Answer>(act: () => Answer): Answer {
  try {
    return act()
  } catch (error) {
    if (!(error instanceof Refusal) || error.code !== -1 || error.data) throw error
    throw refuseOrder('choice', error.message)
  }
}

/** What a purchase has become already. The app asks for it again when the answer was lost. */
const resultOf = (results: readonly Result[], member: Member, order_key: string) =>
  results.find(
    (result) =>
      order_key !== '' &&
      result.order_key === order_key &&
      (result.salesman ?? result.buyer) === member &&
      result.status !== 'closed',
  )

function order(purchase: Purchase) {
  const { shop, basket } = purchase
  return createOrder(shop, draftOf(purchase), basket.paid)
}

/** Buys what the fields of a request say; the same request never buys twice. */
export function buy(call: Wish, kind: CheckoutKind): Result {
  const { shop, fields } = call
  const member = call.member()
  const results = kind.results?.(shop) ?? shop.orders.all
  const known = resultOf(results, member, readChoices(fields).order_key)
  if (known) return known
  return explained(() => {
    const purchase = purchaseOf(call, kind)
    checkPurchase(purchase)
    const result = (purchase.basket.create ?? order)(purchase)
    shop.carts.remove(member.member_id, purchase.basket.cart_ids ?? [])
    return result
  })
}

/** Answers one kind of checkout. */
export function routesFor(kind: CheckoutKind): Route[] {
  const { payment, calculate, verify, create } = kind.endpoints
  const check = (call: Call<object>) => checkPurchase(purchaseOf(call, kind))
  return [
    on(payment, (call) => ok(proposalOf(purchaseOf(call, kind), kind.isFlat))),
    on(calculate, (call) => ok(calculationOf(purchaseOf(call, kind)))),
    ...(verify ? [on(verify, (call) => (check(call), ok()))] : []),
    on(create, (call) => ok(buy(call, kind).out_trade_no)),
  ]
}
