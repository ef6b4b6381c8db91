import { computed, watch } from 'vue'
import { cartCalculation } from '@/features/cart/contract'
import type { CartPage } from '@/features/cart/useCartPage'
import { isOnTop, useScreen } from '@/platform/screens'
import { cart } from '@/services/cart'
import { formatCents, toCents } from '@/services/money'
import { request } from '@/services/request'
import { useLoad } from '@/ui/states/useLoad'

/** The money of the whole cart, whatever is ticked: the shop's calculation for the lines, and the packages. */
export function useCartMoney({ held, cartData, bundling }: Pick<CartPage, 'held' | 'cartData' | 'bundling'>) {
  const screen = useScreen()
  const calculation = useLoad(
    () => request(cartCalculation, { cart_ids: cartData.value.map(({ cart_id }) => cart_id).join() }),
    { lazy: true, once: true, succeeded: ({ code, data }) => code >= 0 && data?.order !== undefined },
  )
  const cartCalculateInfo = computed(() => (cartData.value.length ? calculation.data : undefined))

  /** Empty while the shop hasn't calculated it. */
  const returnTotalPrice = computed(() => {
    if (cartData.value.length && calculation.failure !== undefined) return ''
    const lines = cartData.value.length ? toCents(cartCalculateInfo.value?.order?.goods_money) : 0
    const packages = bundling.value.map(({ num, bl_price }) => toCents(bl_price, num) || 0)
    const money = packages.reduce((sum, cents) => sum + cents, lines)
    return Number.isNaN(money) ? '' : formatCents(money)
  })

  // The shop has sent what the cart holds, or has saved a change.
  watch([held, () => cart.cartList], () => {
    if (cartData.value.length && isOnTop(screen)) void calculation.load()
  })

  return { cartCalculateInfo, returnTotalPrice }
}
