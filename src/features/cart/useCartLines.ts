import { openLogin } from '@/features/account/openLogin'
import { cartRules, changeInCart } from '@/features/goods/quantity'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { cart } from '@/services/cart'
import { toastIfFailed } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'

type CartGoods = Parameters<typeof cartRules>[0] & { sku_id: number }

/** How many of each goods item are in the cart, and a way to change that straight from a list. */
export function useCartLines() {
  const screen = useScreen()
  const numOf = ({ sku_id }: { sku_id: number }) => cart.numOf({ cart_id: 0, sku_id })

  const { run: cartNumChange } = useAction(async (goods: CartGoods, action: '-' | '+') => {
    if (!isLoggedIn()) return void openLogin(formatAddress(screen))
    const seen = numOf(goods)
    if (toastIfFailed(await cart.findCart())) return
    const before = numOf(goods)
    // A step starts from the number that the user sees. The one in the cart may be newer, and already what the user wants.
    if (before !== seen) return
    const { quantity, message } = changeInCart(action, before, cartRules(goods))
    showToast({ title: message })
    if (quantity === before) return
    const { sku_id } = goods
    // The cart can have several rows with these goods. One of them takes the change.
    const rows = cart.rows.filter((row) => row.sku_id === sku_id)
    const row = rows.find(({ num }) => num) ?? rows[0] ?? { cart_id: 0, sku_id, num: 0 }
    const saving = cart.setNum([row], Math.max(row.num + quantity - before, 0))
    if (before || message) return
    void saving.then((answer) => {
      if (answer && answer.code >= 0) showToast({ title: '加入购物车成功' })
    })
  })

  return { numOf, cartNumChange }
}
