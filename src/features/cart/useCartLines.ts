import { openLogin } from '@/features/account/openLogin'
import { changeInCart, ordinaryRules } from '@/features/goods/quantity'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { addToCart, editCartLine, isDone, type CartEntry } from '@/services/cart'
import { lostText, reasonOf, request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { isSameRow, unsaved } from '@/services/unsaved'
import { useAction } from '@/ui/form/useAction'
import { deleteCartLines } from './contract'

type CartGoods = Parameters<typeof ordinaryRules>[0] & { sku_id: number }

function send({ cart_id }: CartEntry, sku_id: number, num: number) {
  if (!cart_id) return request(addToCart, { sku_id, num })
  return request(num ? editCartLine : deleteCartLines, { cart_id, sku_id, num })
}

/**
 * How many of which goods are in the cart, and changes of that straight from a list. A change shows at once, and is taken
 * back when the shop refuses it.
 */
export function useCartLines() {
  const app = useAppState()
  const screen = useScreen()

  const chosenRows = (sku_id: number) => app.chosenGoods.filter((row) => row.sku_id === sku_id)
  const numOf = ({ sku_id }: { sku_id: number }) => chosenRows(sku_id).reduce((sum, { num }) => sum + num, 0)

  /** The row as the cart holds it; without an id and pieces while it doesn't. */
  const heldRow = (row: CartEntry) =>
    app.cartList.find((held) => isSameRow(held, row)) ?? { cart_id: 0, sku_id: row.sku_id, num: 0 }

  /** Resolves with whether the row has so many now. `isTold`: the user learns it. */
  async function save(chosen: CartEntry, num: number, isTold: boolean) {
    if (!(await app.findCart())) {
      showToast({ title: lostText })
      return false
    }
    const row = heldRow(chosen)
    if (!row.cart_id && !num) return true
    const { sku_id } = row
    const reply = await send(row, sku_id, num)
    if (isDone(reply)) {
      app.holdInCart({ cart_id: row.cart_id || Number(reply.data), sku_id, num })
      void app.getCartList()
    } else {
      // The next change is counted from what the cart holds. That also tells whether a lost one has arrived.
      const isKnown = await app.findCartAgain()
      if (reply.answered || !isKnown || heldRow(row).num !== num) {
        showToast({ title: reasonOf(reply) })
        return false
      }
    }
    void app.getCartNumber()
    if (isTold) showToast({ title: '加入购物车成功' })
    return true
  }

  const { run: cartNumChange } = useAction(async (goods: CartGoods, action: '-' | '+') => {
    if (!isLoggedIn()) return void openLogin(formatAddress(screen))
    const { sku_id } = goods
    const none = { cart_id: 0, sku_id, num: 0 }
    const seen = numOf(goods)
    const isChanging = unsaved.numOf(none) !== undefined
    if (!isChanging && !(await app.findCart())) return showToast({ title: lostText })
    const before = numOf(goods)
    // A step counts from what the user sees. What the cart has turned out to hold may already be what he wants.
    if (before !== seen) return
    const { quantity, message } = changeInCart(action, before, ordinaryRules(goods))
    showToast({ title: message })
    if (quantity === before) return
    // The cart can have several rows of it. One of them takes the change.
    const rows = chosenRows(sku_id)
    const row = rows.find(({ num }) => num) ?? rows[0] ?? none
    const num = Math.max(row.num + quantity - before, 0)
    unsaved.change([row], num, () => save(row, num, !message && !before))
  })

  return { numOf, cartNumChange }
}
