import { rebuyOrder } from '../../src/features/orders/contract.ts'
import { orderFor } from '../orders/access.ts'
import type { Order } from '../orders/order.ts'
import { ok, on, type Call } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { addGoods } from './adding.ts'

/** Puts the goods of an order into the cart, except those that can no longer be bought. */
function rebuy(call: Call<object>, { lines }: Order) {
  let refusal: Refusal | undefined
  let added = 0
  for (const { sku, num, offer } of lines) {
    // Traded-up goods aren't sold by themselves.
    if (offer === 'getfree') continue
    try {
      addGoods(call, sku, num)
      added++
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      refusal ??= error
    }
  }
  if (!added) throw refusal ?? new Refusal('商品已下架')
}

export const rebuyRoute = on(rebuyOrder, (call) => {
  rebuy(call, orderFor(call))
  return ok()
})
