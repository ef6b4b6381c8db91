import { watch } from 'vue'
import { showToast } from '@/platform/dialogs'
import { isOnTop, useScreen, useStillHere } from '@/platform/screens'
import { entryRoute } from './routeTable'
import { appState } from './appState'
import { leaveTo } from './navigation'
import { isAddonOn } from './siteConfig'

export interface GateOptions {
  /** Asks the shop anew whether the add-on is on. */
  anew?: boolean
  /** How long the user can read the refusal before the screen closes, in milliseconds. */
  pause?: number
}

/**
 * For the screens of an add-on, on each show. If the add-on is off, this tells the user, goes to the home screen and resolves
 * with false. The user is also told and led away if the add-on turns out to be off later, while the screen shows.
 */
export async function addonGate(
  addon: string,
  refusal: string,
  { anew, pause = 2000 }: GateOptions = {},
): Promise<boolean> {
  const screen = useScreen()
  const isHere = () => isOnTop(screen)
  const ifStillHere = useStillHere(screen)

  function leave() {
    showToast({ title: refusal, mask: true })
    ifStillHere(() => leaveTo(entryRoute), pause)
  }

  const fresh = anew ? await appState.getAddonIsexit() : undefined
  // The switches aren't known yet. They are asked for until the shop answers.
  if (!fresh && !appState.isOn(addon) && !appState.configured) {
    screen.waits = true
    await new Promise((resolve) => watch(() => appState.configured, resolve, { once: true }))
    screen.waits = false
  }
  if (!isHere()) return false
  const isOpen = fresh ? isAddonOn(fresh, addon) : appState.isOn(addon)
  if (!isOpen) {
    leave()
    return false
  }
  // The stored switches may be outdated, and the shop can switch the add-on off at any time. This watches until the screen is
  // hidden. The next show calls the gate again.
  const stop = watch([isHere, () => appState.isOn(addon)], ([isShown, isOn]) => {
    if (isShown && isOn) return
    stop()
    if (isShown) leave()
  })
  return true
}
