import { computed, ref } from 'vue'
import { openLogin } from '@/features/account/openLogin'
import { deleteCartLines } from '@/features/cart/contract'
import type { GoodsSku } from '@/features/goods/contract'
import { showToast } from '@/platform/dialogs'
import { formatAddress, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { addToCart, editCartLine, isDone, type CartRow } from '@/services/cart'
import { request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { cartQuantity, type CartAction } from './cartQuantity'

function send(line: CartRow | undefined, sku_id: number, num: number) {
  if (!line) return request(addToCart, { sku_id, num })
  const { cart_id } = line
  return request(num ? editCartLine : deleteCartLines, { cart_id, sku_id, num })
}

/** How many of a goods item are in the cart. A change shows at once, and is taken back when the shop refuses it. */
export function useCartLine(goods: () => GoodsSku) {
  const app = useAppState()
  const screen = useScreen()

  const lineOf = (sku_id: number) => app.cartList.find((line) => line.sku_id === sku_id)
  /** What the shop has been asked for. */
  const asked = ref<{ sku_id: number; num: number }>()
  const num = computed(() => {
    const { sku_id } = goods()
    return (asked.value?.sku_id === sku_id ? asked.value.num : lineOf(sku_id)?.num) ?? 0
  })

  const { run: cartNumChange, busy } = useAction(async (action: CartAction, typed?: number) => {
    if (!app.token) return void openLogin(formatAddress(screen))
    const { quantity, message } = cartQuantity(goods(), num.value, action, typed)
    showToast({ title: message })
    if (quantity === num.value) return

    const { sku_id } = goods()
    const line = lineOf(sku_id)
    asked.value = { sku_id, num: quantity }
    const reply = await send(line, sku_id, quantity)
    if (isDone(reply)) {
      const others = app.cartList.filter((other) => other.sku_id !== sku_id)
      const cart_id = line?.cart_id ?? Number(reply.data)
      app.cartList = quantity ? [...others, { cart_id, sku_id, num: quantity }] : others
      void app.getCartNumber()
      if (!message && (!line || action === 'add')) showToast({ title: '加入购物车成功' })
    } else showToast({ title: reply.message })
    asked.value = undefined
    // Also after a lost request, of which nobody knows what became.
    void app.getCartList()
  })

  return { num, cartNumChange, busy }
}
