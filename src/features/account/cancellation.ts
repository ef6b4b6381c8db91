import type { CancellationRecord } from './cancellationContract'

/** Any other number than these stands for a refusal. */
export const isCancellationRefused = ({ status }: CancellationRecord) => status !== 0 && status !== 1

/** The screen that fits how far the shop has come with it. */
export function cancellationRoute(status: number | undefined) {
  if (status === undefined) return '/otherpages/member/cancellation/cancellation'
  // While the application is under review, it can be withdrawn there.
  if (status === 0) return '/otherpages/member/cancelstatus/cancelstatus?condition=1'
  if (status === 1) return '/otherpages/member/cancelsuccess/cancelsuccess'
  return '/otherpages/member/cancelrefuse/cancelrefuse'
}
