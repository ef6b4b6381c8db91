import { cancellationInfo, cancellationRoute } from '@/features/account/cancellation'
import { topScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'

/** Opens the screen that fits how far the member has come with closing his account. */
export async function openCancellation() {
  const screen = topScreen.value
  const reply = await request(cancellationInfo)
  if (refused(reply) || topScreen.value !== screen) return
  const status = reply.data?.status
  // While the application is under review, it can be withdrawn there.
  redirectTo(cancellationRoute(status), { back: screen.path, condition: status === 0 ? 1 : undefined })
}
