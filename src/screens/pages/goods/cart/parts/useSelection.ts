import { computed, type Ref } from 'vue'
import { calculateItemTotalPrice } from '@/features/cart/cartPrices'
import { isPriced, type CartRow } from '@/features/cart/cartRows'
import type { CartPage } from '@/features/cart/useCartPage'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { showToast } from '@/platform/dialogs'
import { toCents } from '@/services/money'
import { redirectTo } from '@/services/navigation'

/** What is ticked in the cart, and how it is ordered. With `isAction` it is to be deleted. */
export function useSelection({ cartData, bundling }: CartPage, isAction: Ref<boolean>) {
  const lines = computed(() => cartData.value.filter(({ checked }) => checked))
  const packages = computed(() => bundling.value.filter(({ checked }) => checked))

  const cartIds = computed(() => [...lines.value, ...packages.value].map(({ cart_id }) => cart_id))
  const totalCount = computed(() =>
    [...lines.value, ...packages.value].reduce((sum, { num }) => sum + num, 0),
  )
  /** What "all" means. */
  const choosable = computed(() => [
    ...cartData.value.filter((line) => isAction.value || isPriced(line)),
    ...bundling.value,
  ])
  const checkAll = computed({
    get: () => choosable.value.length > 0 && choosable.value.every(({ checked }) => checked),
    set(checked) {
      for (const row of choosable.value) row.checked = checked
    },
  })

  /** Ticks a line or unticks it, together with the goods that are only sold with it. */
  function tick(line: CartRow) {
    const { sku_id } = line.is_commodity?.mainGoods ?? line
    const checked = !line.checked
    for (const other of cartData.value) {
      if (other.sku_id === sku_id || other.is_commodity?.mainGoods.sku_id === sku_id) other.checked = checked
    }
  }

  function settlement() {
    if (!totalCount.value) return
    if (!lines.value.every(isPriced)) {
      return showToast({ title: '存在商品单价为0，不能结算' })
    }
    const money = [
      ...lines.value.map(calculateItemTotalPrice),
      ...packages.value.map(({ bl_price, num }) => toCents(bl_price) * num),
    ]
    if (!money.some((cents) => cents > 0)) return showToast({ title: '价格等于0,不能结算' })
    orderSeeds.orderCreateData.set({ cart_ids: cartIds.value.join() })
    redirectTo('/copyPage/order/payment/payment')
  }

  return { cartIds, totalCount, checkAll, tick, settlement }
}
