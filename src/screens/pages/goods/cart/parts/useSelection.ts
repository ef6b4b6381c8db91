import { computed, onDeactivated, reactive, ref, watch } from 'vue'
import { isPriced } from '@/features/cart/cartRows'
import type { CartBundle, CartLine } from '@/features/cart/contract'
import type { CartPage } from '@/features/cart/useCartPage'
import { priceRight } from '@/features/goods/salesControl'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { showToast } from '@/platform/dialogs'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'
import { unsaved } from '@/services/unsaved'

/** Why a line without a price isn't ordered. */
function refusalOf(line: CartLine) {
  const { allowed, refusal } = priceRight(line, 'price')
  return allowed ? '存在商品单价为0，不能结算' : `${line.goods_name}：${refusal}`
}

/**
 * What is ticked in the cart, and how it is ordered. Everything that has a price is, until the customer unticks it. While
 * he edits the cart, other ticks tell what is to be deleted.
 */
export function useSelection({ cartData, bundling, held, seen }: CartPage) {
  const isAction = ref(false)
  /** What he has ticked and unticked himself, by `cart_id`. A search may hide some of it. */
  const toOrder = reactive(new Map<number, boolean>())
  const toDelete = reactive(new Map<number, boolean>())
  const mainOf = ({ is_commodity, sku_id }: CartLine) => is_commodity?.mainGoods.sku_id ?? sku_id
  /** The lines that are ticked together: some goods are only sold with others. */
  const tiedTo = (line: CartLine) => cartData.value.filter((other) => mainOf(other) === mainOf(line))

  // What he puts into the cart again elsewhere is to be ordered. Here he changes the number alone.
  watch(
    () => [...held.value.lines, ...held.value.packages].filter((row) => unsaved.numOf(row) === undefined),
    (saved) => {
      for (const row of saved) {
        const isAdded = row.num > (seen.get(row.cart_id) ?? row.num)
        seen.set(row.cart_id, row.num)
        // The number of what is only sold with other goods follows theirs.
        if (!isAdded || ('sku_id' in row && row.is_commodity)) continue
        for (const { cart_id } of 'sku_id' in row ? tiedTo(row) : [row]) toOrder.delete(cart_id)
      }
    },
    { flush: 'sync' },
  )
  const ticks = computed(() => (isAction.value ? toDelete : toOrder))

  const isOrdered = (row: CartLine | CartBundle) => !('price' in row) || isPriced(row)
  const isTicked = (row: CartLine | CartBundle) =>
    ticks.value.get(row.cart_id) ?? (!isAction.value && isOrdered(row))

  const lines = computed(() => cartData.value.filter(isTicked))
  const packages = computed(() => bundling.value.filter(isTicked))
  const rows = computed(() => [...lines.value, ...packages.value])

  const totalCount = computed(() => rows.value.reduce((sum, { num }) => sum + num, 0))
  /** What "all" means. */
  const choosable = computed(() =>
    [...cartData.value, ...bundling.value].filter((row) => isAction.value || isOrdered(row)),
  )
  const checkAll = computed({
    get: () => choosable.value.length > 0 && choosable.value.every(isTicked),
    set(checked) {
      for (const { cart_id } of choosable.value) ticks.value.set(cart_id, checked)
    },
  })

  /** Ticks a line or unticks it, together with the goods that are only sold with it. */
  function tick(line: CartLine) {
    const checked = !isTicked(line)
    for (const { cart_id } of tiedTo(line)) ticks.value.set(cart_id, checked)
  }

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
    const isFree = !lines.value.length && packages.value.every(({ bl_price }) => !(toCents(bl_price) > 0))
    if (isFree) return showToast({ title: '价格等于0,不能结算' })
    orderSeeds.orderCreateData.set({ cart_ids: rows.value.map(({ cart_id }) => cart_id).join() })
    redirectTo('/copyPage/order/payment/payment')
  }

  return {
    isAction,
    edit,
    rows,
    totalCount,
    checkAll,
    isTicked,
    tick,
    tickPackage: (bundle: CartBundle) => ticks.value.set(bundle.cart_id, !isTicked(bundle)),
    settlement,
  }
}
