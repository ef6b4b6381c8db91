import { onShow } from '@/platform/screens'
import { useAppState } from '@/services/appState'

/**
 * For a screen with goods cards, whose buttons tell how much of the goods is in the cart. Everything else the cards do
 * by themselves.
 */
export function useCartProvide() {
  const app = useAppState()
  onShow(() => void app.updateCart())
}
