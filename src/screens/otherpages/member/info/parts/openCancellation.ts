import { cancellationRoute } from '@/features/account/cancellation'
import { cancellationInfo } from '@/features/account/cancellationContract'
import { useScreen, useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { request, toastIfFailed } from '@/services/request'

/** Opens the screen that fits how far the member has come with closing the account. */
export async function openCancellation() {
  const { path: back } = useScreen()
  const ifStillHere = useStillHere()
  const reply = await request(cancellationInfo)
  if (toastIfFailed(reply)) return
  ifStillHere(() => redirectTo(cancellationRoute(reply.data?.status), { back }))
}
