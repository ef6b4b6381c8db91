import { rebuyOrder, type Order } from '@/features/orders/contract'
import { cartLists, type CartEntry } from '@/services/cart'
import { refused, request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'

/** Before the goods of this order were asked for. */
let before: { order_id: number; lines: CartEntry[] } = { order_id: 0, lines: [] }

const pieces = (lines: CartEntry[]) => lines.reduce((sum, { num }) => sum + num, 0)

/** A second request would add the goods twice, so the cart tells about a lost one. */
const rebuyOnce = sendOnce(
  async (order_id: number) => {
    const { data: lines, ...known } = await request(cartLists)
    if (known.code < 0) return { ...known, lost: false }
    before = { order_id, lines }
    return request(rebuyOrder, { order_id })
  },
  {
    ask: () => request(cartLists),
    isDone: (lines, order_id) => order_id === before.order_id && pieces(lines) > pieces(before.lines),
  },
)

/**
 * Puts the goods of an order into the cart. Resolves with the names of those that didn't get there, and with nothing when
 * the shop refuses.
 */
export async function rebuy({ order_id, order_goods }: Order) {
  const reply = await rebuyOnce(order_id)
  if (refused(reply, reply.code !== 0)) return undefined
  const { code, data: lines } = reply.state ? { code: 0, data: reply.state } : await request(cartLists)
  if (code < 0) return []
  const numIn = (cart: CartEntry[], sku_id: number) => pieces(cart.filter((line) => line.sku_id === sku_id))
  const missing = order_goods.filter(({ sku_id }) => numIn(lines, sku_id) <= numIn(before.lines, sku_id))
  return [...new Set(missing.map(({ sku_name }) => sku_name))]
}
