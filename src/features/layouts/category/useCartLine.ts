import { computed } from 'vue'
import { useCartLines } from '@/features/cart/useCartLines'
import type { GoodsSku } from '@/features/goods/contract'
import { cartQuantity, type CartAction } from './cartQuantity'

/** How many of a goods item are in the cart. */
export function useCartLine(goods: () => GoodsSku) {
  const { numOf, cartNumChange, busy } = useCartLines(cartQuantity)
  return {
    num: computed(() => numOf(goods())),
    cartNumChange: (action: CartAction, typed?: number) => cartNumChange(goods(), action, typed),
    busy,
  }
}
