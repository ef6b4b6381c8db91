import { openLogin } from '@/features/account/openLogin'
import { changeInCart, ordinaryRules } from '@/features/goods/quantity'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { addToCart, editCartLine, isDone, type CartEntry } from '@/services/cart'
import { lostText, reasonOf, request } from '@/services/request'
import { unsavedGoods } from '@/services/unsaved'
import { useAction } from '@/ui/form/useAction'
import { deleteCartLines } from './contract'

type CartGoods = Parameters<typeof ordinaryRules>[0] & { sku_id: number }

function send(line: CartEntry | undefined, sku_id: number, num: number) {
  if (!line) return request(addToCart, { sku_id, num })
  const { cart_id } = line
  return request(num ? editCartLine : deleteCartLines, { cart_id, sku_id, num })
}

/**
 * How many of which goods are in the cart, and changes of that straight from a list. A change shows at once, and is taken
 * back when the shop refuses it.
 */
export function useCartLines() {
  const app = useAppState()
  const screen = useScreen()

  const linesOf = (sku_id: number) => app.cartList.filter((line) => line.sku_id === sku_id)
  const heldOf = (sku_id: number) => linesOf(sku_id).reduce((sum, { num }) => sum + num, 0)
  const numOf = ({ sku_id }: { sku_id: number }) => unsavedGoods.numOf(sku_id) ?? heldOf(sku_id)

  /** Resolves with whether the cart holds so many now. `isTold`: the user learns it. */
  async function save(sku_id: number, quantity: number, isTold: boolean) {
    if (!(await app.findCart())) {
      showToast({ title: lostText })
      return false
    }
    // The cart can have several lines of it. One of them takes the change.
    const line = linesOf(sku_id).at(-1)
    const num = Math.max((line?.num ?? 0) + quantity - heldOf(sku_id), 0)
    if (!line && !num) return true
    const reply = await send(line, sku_id, num)
    if (isDone(reply)) {
      const cart_id = line?.cart_id ?? Number(reply.data)
      const others = app.cartList.filter((other) => other.cart_id !== cart_id)
      app.cartList = num ? [...others, { cart_id, sku_id, num }] : others
      void app.getCartList()
    } else {
      // The next change is counted from what the cart holds. That also tells whether a lost one has arrived.
      const isKnown = await app.findCartAgain()
      if (!reply.lost || !isKnown || heldOf(sku_id) !== quantity) {
        showToast({ title: reasonOf(reply) })
        return false
      }
    }
    void app.getCartNumber()
    if (isTold) showToast({ title: '加入购物车成功' })
    return true
  }

  const { run: cartNumChange } = useAction(async (goods: CartGoods, action: '-' | '+') => {
    if (!app.token) return void openLogin(formatAddress(screen))
    const { sku_id } = goods
    const seen = numOf(goods)
    const isChanging = unsavedGoods.numOf(sku_id) !== undefined
    if (!isChanging && !(await app.findCart())) return showToast({ title: lostText })
    const before = numOf(goods)
    // A step counts from what the user sees. What the cart has turned out to hold may already be what he wants.
    if (before !== seen) return
    const { quantity, message } = changeInCart(action, before, ordinaryRules(goods))
    showToast({ title: message })
    if (quantity === before) return
    unsavedGoods.change([sku_id], quantity, () => save(sku_id, quantity, !message && !before))
  })

  return { numOf, cartNumChange }
}
