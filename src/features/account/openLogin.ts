import { formatAddress, onShow, useScreen, useStillHere, type Screen } from '@/platform/screens'
import { toLogin } from '@/services/navigation'
import { isLoggedIn } from '@/services/session'
import { openPopup } from '@/ui/popups/openPopup'
import QxLogin from './qx-login.vue'

const returnRoutes = new WeakMap<Screen, string>()

/**
 * Asks a visitor to log in. The login then leads to `returnRoute`, an address with its parameters. Calls without one use the last
 * `returnRoute` given on the same screen.
 */
export async function openLogin(returnRoute?: string) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  if (returnRoute) returnRoutes.set(screen, returnRoute)
  const wantsToLogIn = await openPopup(QxLogin, {})
  if (wantsToLogIn) ifStillHere(() => toLogin(returnRoutes.get(screen)))
}

/** Opens the login in the place of a screen that visitors can't use. Afterwards, the login leads to `returnRoute`. */
export const logInFirst = (screen: Screen, returnRoute = formatAddress(screen)) =>
  toLogin(returnRoute, 'redirectTo')

/** For a whole screen that visitors can't use. */
export function useLoginFirst(returnRoute?: string) {
  const screen = useScreen()
  onShow(() => {
    if (!isLoggedIn()) logInFirst(screen, returnRoute)
  })
}
