import { openLogin } from '@/features/account/openLogin'
import { redirectTo } from '@/services/navigation'
import { isLoggedIn } from '@/services/session'

/** Opens a members' screen; visitors log in first. */
export function redirectToLink(route: string) {
  if (isLoggedIn()) redirectTo(route)
  else void openLogin(route)
}
