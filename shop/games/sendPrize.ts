/*
 * Turns a prize into an order for one piece at a price of 0, passed to `createOrder` with the
 * delivery that the caller has chosen.
 */
import type { Member } from '../account/members.ts'
import type { Sku } from '../catalogue/catalogue.ts'
import { billOf } from '../orders/bill.ts'
import { createOrder } from '../orders/life.ts'
import type { Delivery } from '../orders/order.ts'
import { settlementTypes } from '../orders/settlementTypes.ts'
import type { ShopState } from '../state.ts'

/** Creates an order for a prize. It costs nothing and is listed among the customer's orders. */
export function sendPrize(shop: ShopState, buyer: Member, sku: Sku, delivery: Delivery) {
  // An order needs a settlement even if nothing is paid, so the first type in the list is taken.
  // An empty list is an ordinary error, not a `Refusal`.
  const [settlement] = settlementTypes
  if (!settlement) throw new Error('There is no way to settle an order')
  return createOrder(shop, {
    buyer,
    lines: [{ sku, num: 1, charges: [{ price: 0, num: 1 }], paid: 0 }],
    money: billOf([], {}).money,
    delivery,
    settlement,
    reductions: [],
    packages: [],
    buyer_message: '活动奖品',
    receipt_type: 1,
  })
}
