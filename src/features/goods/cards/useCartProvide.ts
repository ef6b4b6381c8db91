import { onShow } from '@/platform/screens'
import { cart } from '@/services/cart'

/**
 * For a screen with goods cards, whose buttons show how many of the goods are in the cart. The cards do everything else by
 * themselves.
 */
export function useCartProvide() {
  onShow(() => void cart.updateCart())
}
