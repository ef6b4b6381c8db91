import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { afterPause, useScreen } from '@/platform/screens'
import { useAppState } from '@/services/appState'
import { addToCart, editCartLine, isDone } from '@/services/cart'
import { refreshCurrentPage } from '@/services/navigation'
import { request } from '@/services/request'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { useAction } from '@/ui/form/useAction'
import type { GoodsSku } from '../contract'
import { useTyping } from '../useTyping'
import { changeBySteps, changeTo } from './addCartQuantity'
import { cartProvide } from './cartProvide'

/** The quantity of a goods item for the cart. `done` is called when the cart has taken it. */
export function useAddCart(goods: GoodsSku, done: () => void) {
  const app = useAppState()
  const screen = useScreen()
  /** The line that has the goods in the cart already. */
  const line = cartProvide.getCartList().find(({ sku_id }) => sku_id === goods.sku_id)
  const num = ref(line?.num || goods.min_buy || 1)
  const { noteInput, finishTyping } = useTyping()

  function numChange(action: StepAction, typed: number) {
    const next =
      action === 'input'
        ? changeTo(goods, num.value, typed)
        : changeBySteps(goods, num.value, action === '+' ? 1 : -1)
    num.value = next.num
    if (action === 'input') noteInput(typed, next.num, next.refusal)
    else showToast({ title: next.refusal })
  }

  const { run: confirm, busy } = useAction(async () => {
    if (!finishTyping()) return
    const choice = { num: num.value, sku_id: goods.sku_id }
    const reply = line
      ? await request(editCartLine, { actionType: 'edit', ...choice, cart_id: line.cart_id })
      : await request(addToCart, { actionType: 'add', ...choice })
    if (!isDone(reply) && !(reply.lost && (await isInCart(choice))))
      return refuse(reply.message, line ? undefined : reply.data)
    void app.getCartNumber()
    cartProvide.updateCartList()
    showToast({ title: line ? '修改购物车成功' : '加入购物车成功' })
    done()
  })

  /** After a lost answer the cart itself tells. Otherwise a second try could add the goods twice. */
  async function isInCart(choice: { sku_id: number; num: number }) {
    await app.getCartList()
    return app.cartList.some(({ sku_id, num: there }) => sku_id === choice.sku_id && there === choice.num)
  }

  function refuse(message: string, possible: typeof addToCart.data) {
    if (Number(possible) > 0) {
      num.value = Number(possible)
      return showToast({ title: `${message}，正在为你更改为可购买数量` })
    }
    showToast({ title: message })
    // None can be had any more, so what the screen shows is out of date.
    if (String(possible) === '0') afterPause(1000, refreshCurrentPage, screen)
  }

  return { num, numChange, confirm, busy }
}
