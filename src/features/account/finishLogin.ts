import { useAppState } from '@/services/appState'
import { redirectTo, returnRoute } from '@/services/navigation'
import { beginLogin } from '@/services/session'

/** Logs the user in on this phone. */
export function finishLogin(token: string) {
  const app = useAppState()
  beginLogin(token)
  app.setToken(token)
  void app.getCartNumber()
}

/** Returns to `back`, as the screen was given it, or goes to the customer centre. */
export const leaveAfterLogin = (back?: string) =>
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch')
