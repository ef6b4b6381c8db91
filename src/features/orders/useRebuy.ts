import { showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { cart } from '@/services/cart'
import type { CartEntry } from '@/services/cartContract'
import { redirectTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'
import { addOnce, onePer } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { rebuyOrder, type Order } from './contract'

const piecesOf = (lines: readonly CartEntry[], sku_id: number) =>
  lines.reduce((sum, line) => (line.sku_id === sku_id ? sum + line.num : sum), 0)

/**
 * A second request would add the goods twice, so after a lost answer the cart shows whether they have arrived. Some of them may
 * be missing there, because they can't be bought any more.
 */
const rebuy = onePer((order_id: number) =>
  addOnce((_skus: number[]) => request(rebuyOrder, { order_id }), {
    ask: async () => ({ ...(await cart.getCartList()), data: cart.cartList }),
    isDone: (now, before, skus) => skus.some((sku) => piecesOf(now, sku) > piecesOf(before, sku)),
  }),
)

/** Buys the goods of an order again, and leads to the cart. */
export function useRebuy() {
  const screen = useScreen()
  const ifStillHere = useStillHere()

  return useAction(async ({ order_id, order_goods }: Order) => {
    // If a change of the cart has failed, the user has read so.
    if (!(await cart.saved())) return
    const reply = await rebuy(order_id)(order_goods.map(({ sku_id }) => sku_id))
    if (toastIfFailed(reply)) return
    void cart.updateCart()
    // A user who has left the screen isn't led to the cart, so a message says that the goods are there.
    if (!isOnTop(screen)) return showToast({ title: '加入购物车成功' })
    ifStillHere(() => redirectTo('/pages/goods/cart/cart'))
  })
}
