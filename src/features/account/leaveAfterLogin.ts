import { parseAddress, relaunch } from '@/platform/screens'
import { redirectTo, returnRoute } from '@/services/navigation'

/** Returns to `back`, as `toLogin` has named it, or goes to the customer centre. */
export function leaveAfterLogin(back?: string) {
  const [route = '', before] = returnRoute(back)?.split('#') ?? []
  if (before) relaunch(parseAddress(route), before)
  else redirectTo(route || '/pages/member/index/index', {}, 'reLaunch')
}
