import { redirectTo, returnRoute } from '@/services/navigation'
import { beginLogin } from '@/services/session'

/** Logs the user in on this phone, also in the place of another one. */
export function finishLogin(token: string) {
  beginLogin(token)
}

/** Returns to `back`, as the screen was given it, or goes to the customer centre. */
export const leaveAfterLogin = (back?: string) =>
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch')
