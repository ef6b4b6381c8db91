import { onShow } from '@/platform/screens'
import { cart } from '@/services/cart'

/**
 * For a screen with goods cards, whose buttons tell how much of the goods is in the cart. Everything else the cards do
 * by themselves.
 */
export function useCartProvide() {
  onShow(() => void cart.updateCart())
}
