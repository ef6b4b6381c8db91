import { showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { cart } from '@/services/cart'
import { cartLists, type CartEntry } from '@/services/cartContract'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'
import { addOnce } from '@/services/sendOnce'
import { useAction } from '@/ui/form/useAction'
import { rebuyOrder, type Order } from './contract'

const pieces = (lines: CartEntry[]) => lines.reduce((sum, { num }) => sum + num, 0)

/** A second request would add the goods twice, so the cart tells about a lost one. */
const rebuy = addOnce((order_id: number) => request(rebuyOrder, { order_id }), {
  ask: () => request(cartLists),
  isDone: (now, before) => pieces(now) > pieces(before),
})

/** Buys the goods of an order again, and leads to the cart. */
export function useRebuy() {
  const screen = useScreen()
  const ifStillHere = useStillHere()

  return useAction(async ({ order_id }: Order) => {
    // What has failed was told.
    if (!(await cart.saved())) return
    const reply = await rebuy(order_id)
    if (refused(reply)) return
    void cart.updateCart()
    // Who has gone on doesn't see the cart, which would tell him.
    if (!isOnTop(screen)) return showToast({ title: '加入购物车成功' })
    ifStillHere(() => redirectTo('/pages/goods/cart/cart'))
  })
}
