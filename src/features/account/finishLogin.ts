import { storage } from '@/platform/storage'
import { beginLogin } from '@/services/session'
import { useAppState } from '@/services/appState'
import { redirectTo, returnRoute } from '@/services/util'

/** Who invited this customer, as a field for login and registration. */
export const sourceMember = () => ({ source_member: storage.get('source_member') || undefined })

/** Logs the user in on this phone. */
export function finishLogin(token: string) {
  const app = useAppState()
  app.setToken(token)
  beginLogin(token)
  void app.getCartNumber()
}

/** Returns to `back`, as the screen was given it, or goes to the customer centre. */
export const leaveAfterLogin = (back?: string) =>
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch')
