import { cancellationRoute } from '@/features/account/cancellation'
import { cancellationInfo } from '@/features/account/cancellationContract'
import { useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { refused, request } from '@/services/request'

/** Opens the screen that fits how far the member has come with closing his account. */
export async function openCancellation() {
  const { path: back } = useScreen()
  const ifStillHere = useStillHere()
  const reply = await request(cancellationInfo)
  if (refused(reply)) return
  const status = reply.data?.status
  // While the application is under review, it can be withdrawn there.
  const condition = status === 0 ? 1 : undefined
  ifStillHere(() => redirectTo(cancellationRoute(status), { back, condition }))
}
