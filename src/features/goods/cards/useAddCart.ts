import { computed, ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { cart } from '@/services/cart'
import { toastIfFailed } from '@/services/request'
import type { StepAction } from '@/ui/controls/quantity-stepper.vue'
import { useAction } from '@/ui/form/useAction'
import type { GoodsSku } from '../contract'
import { cartRules, changeQuantity } from '../quantity'
import { inCartText } from '../sku/cartAdder'

/**
 * The quantity of a goods item for the cart. `done` is called when the cart has taken it, and with true when none can be
 * had any more.
 */
export function useAddCart(goods: () => GoodsSku, done: (isSoldOut?: boolean) => void) {
  /** The row that has the goods in the cart already. */
  const rowOf = (sku_id: number) => cart.rows.find((row) => row.sku_id === sku_id)
  const held = computed(() => rowOf(goods().sku_id)?.num ?? 0)
  /** The customer's choice, and how many were in the cart at that time. It only applies while that number is the same. */
  const chosen = ref({ sku_id: 0, num: 0, held: 0 })
  const num = computed(() => {
    const { sku_id, min_buy } = goods()
    const isValid = chosen.value.sku_id === sku_id && chosen.value.held === held.value
    return (isValid && chosen.value.num) || held.value || min_buy || 1
  })
  const choose = (quantity: number) =>
    (chosen.value = { sku_id: goods().sku_id, num: quantity, held: held.value })

  function numChange(action: StepAction, typed: number) {
    const { quantity, message } = changeQuantity(action, typed, cartRules(goods()))
    choose(quantity)
    showToast({ title: action === '-' && quantity === typed ? '最低购买' : message })
  }

  const { run: confirm, busy } = useAction(async () => {
    const { sku_id, unit } = goods()
    const wanted = num.value
    const seen = held.value
    // If an earlier change has failed, the customer has already read why.
    if (!(await cart.saved()) || toastIfFailed(await cart.findCart())) return
    const row = rowOf(sku_id)
    if (row && row.num !== seen) return showToast({ title: inCartText(row.num, unit || '件') })
    const answer = await cart.setNum([row ?? { cart_id: 0, sku_id }], wanted)
    if (!answer) return
    if (answer.code < 0) {
      if (!row) return refuse(answer)
      // The customer's choice stays, even when the goods have left the cart with a colleague's order.
      chosen.value.held = held.value
      return
    }
    showToast({ title: row ? '修改购物车成功' : '加入购物车成功' })
    done()
  })

  /** The shop may say how many could be bought. */
  function refuse({ message, data }: { message: string; data?: string | number | boolean }) {
    if (String(data) === '0') return done(true)
    if (!(Number(data) > 0)) return
    choose(Number(data))
    showToast({ title: `${message}，正在为你更改为可购买数量` })
  }

  return { num, held, numChange, confirm, busy }
}
