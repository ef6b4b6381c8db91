import { cancellationInfo } from '@/features/account/cancellation'
import { topScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'

const routeFor = (status: number | undefined) => {
  if (status === undefined) return '/otherpages/member/cancellation/cancellation'
  if (status === 0) return '/otherpages/member/cancelstatus/cancelstatus'
  if (status === 1) return '/otherpages/member/cancelsuccess/cancelsuccess'
  return '/otherpages/member/cancelrefuse/cancelrefuse'
}

/** Opens the screen that fits how far the member has come with closing his account. */
export async function openCancellation() {
  const screen = topScreen.value
  const reply = await request(cancellationInfo)
  if (refused(reply) || topScreen.value !== screen) return
  const status = reply.data?.status
  // While the application is under review, it can be withdrawn there.
  redirectTo(routeFor(status), { back: screen.path, condition: status === 0 ? 1 : undefined })
}
