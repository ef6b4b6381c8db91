import { watch } from 'vue'
import { showToast } from '@/platform/dialogs'
import { afterPause, topScreen } from '@/platform/screens'
import { entryRoute } from './routeTable'
import { useAppState } from './appState'
import { redirectTo } from './navigation'

interface GateOptions {
  /** Asks the shop anew whether the add-on is on. */
  anew?: boolean
  /** How long the user can read why, in milliseconds. */
  pause?: number
}

/**
 * For the screens of an add-on, on each show. While the add-on is off it tells the user, goes home and resolves with
 * false.
 */
export async function addonGate(
  addon: string,
  refusal: string,
  { anew, pause = 2000 }: GateOptions = {},
): Promise<boolean> {
  const app = useAppState()
  const screen = topScreen.value
  if (anew) await app.getAddonIsexit()
  else if (app.isOn(addon)) return true
  // The switches aren't known yet. They are asked for until the shop answers.
  if (!app.configured) {
    screen.waits = true
    await new Promise((resolve) => watch(() => app.configured, resolve, { once: true }))
    screen.waits = false
  }
  if (topScreen.value.id !== screen.id) return false
  if (app.isOn(addon)) return true
  showToast({ title: refusal, mask: true })
  afterPause(pause, () => redirectTo(entryRoute, {}, 'redirectTo'))
  return false
}
