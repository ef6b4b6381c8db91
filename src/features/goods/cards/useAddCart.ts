import { computed, ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { addToCart, editCartLine, isDone } from '@/services/cart'
import { lostText, reasonOf, request } from '@/services/request'
import { unsaved } from '@/services/unsaved'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { useAction } from '@/ui/form/useAction'
import type { GoodsSku } from '../contract'
import { changeQuantity, ordinaryRules } from '../quantity'

interface Choice {
  sku_id: number
  num: number
}

/**
 * The quantity of a goods item for the cart. `done` is called when the cart has taken it, and with true when none can be
 * had any more.
 */
export function useAddCart(goods: () => GoodsSku, done: (isSoldOut?: boolean) => void) {
  const app = useAppState()
  /** The line that has the goods in the cart already. */
  const lineOf = (sku_id: number) => app.cartList.find((line) => line.sku_id === sku_id)
  const heldOf = (sku_id: number) => app.chosenGoods.find((line) => line.sku_id === sku_id)?.num ?? 0
  const held = computed(() => heldOf(goods().sku_id))
  /** The customer's choice, and how many were in the cart when he made it. It doesn't count for any other number. */
  const chosen = ref({ sku_id: 0, num: 0, held: 0 })
  const num = computed(() => {
    const { sku_id, min_buy } = goods()
    const isValid = chosen.value.sku_id === sku_id && chosen.value.held === held.value
    return (isValid && chosen.value.num) || held.value || min_buy || 1
  })
  const choose = (quantity: number) =>
    (chosen.value = { sku_id: goods().sku_id, num: quantity, held: held.value })

  function numChange(action: StepAction, typed: number) {
    const { quantity, message } = changeQuantity(action, typed, ordinaryRules(goods()))
    choose(quantity)
    showToast({ title: message || (action === '-' && quantity === typed ? '最低购买' : '') })
  }

  const { run: confirm, busy } = useAction(async () => {
    const { sku_id, unit } = goods()
    const choice = { num: num.value, sku_id }
    const seen = held.value
    // What has failed was told.
    if (!(await unsaved.saved())) return
    if (!(await app.findCart())) return showToast({ title: lostText })
    if (heldOf(sku_id) !== seen) return showToast({ title: `购物车中已有${heldOf(sku_id)}${unit || '件'}` })
    const { isNew, reply } = await send(choice)
    if (!isDone(reply) && !(reply.lost && (await isInCart(choice))))
      return refuse(reasonOf(reply), isNew ? reply.data : undefined)
    if (isDone(reply)) app.holdInCart({ ...choice, cart_id: lineOf(sku_id)?.cart_id ?? Number(reply.data) })
    void app.updateCart()
    showToast({ title: isNew ? '加入购物车成功' : '修改购物车成功' })
    // Who has gone on to another size isn't ready yet.
    if (goods().sku_id === sku_id) done()
  })

  /** Goods that have left the cart elsewhere are added anew. */
  async function send(choice: Choice) {
    const there = lineOf(choice.sku_id)
    if (!there) return { isNew: true, reply: await request(addToCart, { actionType: 'add', ...choice }) }
    const { cart_id } = there
    const reply = await request(editCartLine, { actionType: 'edit', ...choice, cart_id })
    if (!isDone(reply) && reply.answered) {
      await app.getCartList()
      if (lineOf(choice.sku_id)?.cart_id !== cart_id) return send(choice)
    }
    return { isNew: false, reply }
  }

  /** After a lost answer the cart itself tells. Otherwise a second try could add the goods twice. */
  async function isInCart(choice: Choice) {
    const isKnown = await app.findCartAgain()
    return isKnown && app.cartList.some((there) => there.sku_id === choice.sku_id && there.num === choice.num)
  }

  function refuse(message: string, possible: typeof addToCart.data) {
    if (Number(possible) > 0) {
      choose(Number(possible))
      return showToast({ title: `${message}，正在为你更改为可购买数量` })
    }
    showToast({ title: message })
    if (String(possible) === '0') done(true)
  }

  return { num, held, numChange, confirm, busy }
}
