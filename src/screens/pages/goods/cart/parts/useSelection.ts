import { computed, onDeactivated, reactive, ref } from 'vue'
import { calculateItemTotalPrice } from '@/features/cart/cartPrices'
import { isPriced, mayBuy } from '@/features/cart/cartRows'
import type { CartBundle, CartLine } from '@/features/cart/contract'
import type { CartPage } from '@/features/cart/useCartPage'
import { priceRight } from '@/features/goods/salesControl'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { showToast } from '@/platform/dialogs'
import { cart } from '@/services/cart'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'

type Row = CartLine | CartBundle

/** Why a line without a price isn't ordered. */
function refusalOf(line: CartLine) {
  const { allowed, refusal } = priceRight(line, 'price')
  return allowed ? '存在商品单价为0，不能结算' : `${line.goods_name}：${refusal}`
}

/**
 * What is ticked in the cart, and how it is ordered. Everything that the customer may buy is ticked, until the customer unticks
 * it. While the cart is being edited, separate ticks choose what to delete.
 */
export function useSelection({ cartData, bundling }: Pick<CartPage, 'cartData' | 'bundling'>) {
  const isAction = ref(false)
  /** The rows that the customer has ticked or unticked, and their quantities at the time. A search may hide some of them. */
  const toOrder = reactive(new Map<number, { checked: boolean; num: number }>())
  const toDelete: typeof toOrder = reactive(new Map())
  const ticks = computed(() => (isAction.value ? toDelete : toOrder))

  const isOrdered = (row: Row) => !('price' in row) || mayBuy(row)
  function isTicked(row: Row) {
    const tick = ticks.value.get(row.cart_id)
    // If the customer has added more units on a different screen since, they are to be ordered.
    return tick && cart.numOf(row) <= tick.num ? tick.checked : !isAction.value && isOrdered(row)
  }
  const tick = (row: Row, checked = !isTicked(row)) =>
    ticks.value.set(row.cart_id, { checked, num: cart.numOf(row) })

  /** A change of the quantity in the cart itself doesn't change the ticks. */
  function keepTick(row: Row) {
    for (const own of [toOrder.get(row.cart_id), toDelete.get(row.cart_id)]) {
      if (own) own.num = Math.max(own.num, cart.numOf(row))
    }
  }

  const lines = computed(() => cartData.value.filter(isTicked))
  const packages = computed(() => bundling.value.filter(isTicked))
  const rows = computed(() => [...lines.value, ...packages.value])

  const totalCount = computed(() => rows.value.reduce((sum, { num }) => sum + num, 0))
  /** What "全选" ticks. */
  const choosable = computed(() =>
    [...cartData.value, ...bundling.value].filter((row) => isAction.value || isOrdered(row)),
  )
  const checkAll = computed({
    get: () => choosable.value.length > 0 && choosable.value.every(isTicked),
    set: (checked) => choosable.value.forEach((row) => tick(row, checked)),
  })

  /** Begins with nothing ticked, or brings the ticks for the order back. */
  function edit(isEdited: boolean) {
    toDelete.clear()
    isAction.value = isEdited
  }
  onDeactivated(() => edit(false))

  function settlement() {
    if (!totalCount.value) return
    const refused = lines.value.find((line) => !isPriced(line))
    if (refused) return showToast({ title: refusalOf(refused) })
    const money = [
      ...lines.value.map(calculateItemTotalPrice),
      ...packages.value.map(({ num, bl_price }) => toCents(bl_price, num)),
    ]
    if (money.every((cents) => cents === 0)) return showToast({ title: '价格等于0,不能结算' })
    orderSeeds.orderCreateData.set({ cart_ids: rows.value.map(({ cart_id }) => cart_id).join() })
    redirectTo('/copyPage/order/payment/payment')
  }

  return { isAction, edit, rows, totalCount, checkAll, isTicked, tick, keepTick, settlement }
}
