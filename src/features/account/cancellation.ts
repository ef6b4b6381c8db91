import type { CancellationRecord } from './cancellationContract'

/** Any status but 0 and 1 is a refusal. */
export const isCancellationRefused = ({ status }: CancellationRecord) => status !== 0 && status !== 1

/** The screen for the state of an application; without a state, the one to apply. */
export function cancellationRoute(status: number | undefined) {
  if (status === undefined) return '/otherpages/member/cancellation/cancellation'
  // While the application is under review, it can be withdrawn there.
  if (status === 0) return '/otherpages/member/cancelstatus/cancelstatus?condition=1'
  if (status === 1) return '/otherpages/member/cancelsuccess/cancelsuccess'
  return '/otherpages/member/cancelrefuse/cancelrefuse'
}
