import { rebuyOrder } from '@/features/orders/contract'
import { cartLists } from '@/services/cart'
import { request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'

async function countPieces() {
  const { data, ...reply } = await request(cartLists)
  return { ...reply, data: data.reduce((sum, { num }) => sum + num, 0) }
}

/** Before the goods of this order were asked for. */
let cart = { pieces: 0, order_id: 0 }

/** Puts the goods of an order into the cart. A second request would add them twice, so the cart tells about a lost one. */
export const rebuyOnce = sendOnce(
  async (order_id: number) => {
    const { data: pieces, ...known } = await countPieces()
    if (known.code < 0) return { ...known, lost: false }
    cart = { pieces, order_id }
    return request(rebuyOrder, { order_id })
  },
  {
    ask: countPieces,
    isDone: (pieces, order_id) => order_id === cart.order_id && pieces > cart.pieces,
  },
)
