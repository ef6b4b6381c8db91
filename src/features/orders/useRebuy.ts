import { showModal, showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { cartLists, type CartEntry } from '@/services/cart'
import { redirectTo } from '@/services/navigation'
import { reasonOf, refused, request } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { unsaved } from '@/services/unsaved'
import { useAction } from '@/ui/form/useAction'
import { rebuyOrder, type Order } from './contract'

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

/** The names of the goods that didn't get into the cart. What came with a trade-up isn't sold by itself. */
function missingIn(lines: CartEntry[], { order_goods }: Order) {
  const numIn = (cart: CartEntry[], id: number) => pieces(cart.filter(({ sku_id }) => sku_id === id))
  const missing = order_goods.filter(
    ({ sku_id, promotion_type_name }) =>
      !promotion_type_name.includes('换购') && numIn(lines, sku_id) <= numIn(before.lines, sku_id),
  )
  return [...new Set(missing.map(({ sku_name }) => sku_name))]
}

/**
 * Puts the goods of an order into the cart. Resolves with what the customer has to know about those that didn't get there,
 * or with nothing when the shop refuses.
 */
async function rebuy(order: Order) {
  const reply = await rebuyOnce(order.order_id)
  if (refused(reply)) return undefined
  const { code, data: lines } = reply.state ? { code: 0, data: reply.state } : await request(cartLists)
  const missing = code < 0 ? [] : missingIn(lines, order)
  // The shop may also say why.
  return missing.length ? reasonOf(reply, `未能加入购物车：${missing.join('、')}`) : ''
}

/** Buys the goods of an order again, and leads to the cart. */
export function useRebuy() {
  const app = useAppState()
  const screen = useScreen()
  const ifStillHere = useStillHere()

  return useAction(async (order: Order) => {
    // What has failed was told.
    if (!(await unsaved.saved())) return
    const content = await rebuy(order)
    if (content === undefined) return
    void app.updateCart()
    // Who has gone on doesn't see the cart, which would tell him.
    if (!isOnTop(screen)) return showToast({ title: content || '加入购物车成功' })
    if (content) await showModal({ title: '提示', content, showCancel: false, confirmText: '去购物车' })
    ifStillHere(() => redirectTo('/pages/goods/cart/cart'))
  })
}
