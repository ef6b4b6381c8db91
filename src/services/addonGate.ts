import { watch } from 'vue'
import { showToast } from '@/platform/dialogs'
import { afterPause, topScreen } from '@/platform/screens'
import { entryRoute } from './routeTable'
import { useStore } from './store'
import { redirectTo } from './util'

/**
 * A screen of an add-on asks here each time it shows. While the add-on is off the user is told so and taken home, and
 * the screen does nothing else.
 */
export async function addonGate(addon: string, refusal: string): Promise<boolean> {
  const store = useStore()
  const screen = topScreen.value
  // The first start knows no switch before the shop has answered.
  if (!store.configured) {
    await new Promise((resolve) => watch(() => store.configured, resolve, { once: true }))
  }
  if (topScreen.value.id !== screen.id) return false
  if (store.isOn(addon)) return true
  showToast({ title: refusal, mask: true })
  afterPause(2000, () => redirectTo(entryRoute, {}, 'redirectTo'))
  return false
}
