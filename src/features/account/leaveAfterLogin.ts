import { openScreens } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/navigation'

/** Returns to `back`, as `toLogin` has named it, or goes to the customer centre. */
export function leaveAfterLogin(back?: string) {
  // The registration may be open above the login. By the login's id, the next screen finds what it had kept on the phone.
  const login = openScreens.value.findLast(({ id, keeps, query }) => id !== keeps && query.back === back)
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch', login?.id)
}
