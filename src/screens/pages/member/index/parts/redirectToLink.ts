import { openLogin } from '@/features/account/openLogin'
import { redirectTo } from '@/services/navigation'
import { storedToken } from '@/services/session'

/** Opens a members' screen; visitors log in first. */
export function redirectToLink(route: string) {
  if (storedToken()) redirectTo(route)
  else void openLogin(route)
}
