import { openScreens } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/navigation'

/** Returns to `back`, as `toLogin` has named it, or goes to the customer centre. */
export function leaveAfterLogin(back?: string) {
  // The login may be below the registration. By the login's id, the screen at `back` finds what it had kept on the phone.
  const login = openScreens.value.findLast(({ id, keeps, query }) => id !== keeps && query.back === back)
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch', login?.id)
}
