import { storage } from '@/platform/storage'
import { beginLogin } from '@/services/session'
import { useStore } from '@/services/store'
import { redirectTo, returnRoute } from '@/services/util'

/** Who brought this customer, for the requests that log in or register; absent where nobody did. */
export const sourceMember = () => ({ source_member: storage.get('source_member') || undefined })

/** The shop has let the user in: from here on every screen and every request knows. */
export function finishLogin(token: string) {
  const store = useStore()
  store.setToken(token)
  beginLogin(token)
  void store.getCartNumber()
}

/** Goes to where the user came from (`back` as the screen was given it), or to the customer centre. */
export const leaveAfterLogin = (back?: string) =>
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch')
