/** The screen that fits how far the shop has come with it. */
export function cancellationRoute(status: number | undefined) {
  if (status === undefined) return '/otherpages/member/cancellation/cancellation'
  if (status === 0) return '/otherpages/member/cancelstatus/cancelstatus'
  if (status === 1) return '/otherpages/member/cancelsuccess/cancelsuccess'
  return '/otherpages/member/cancelrefuse/cancelrefuse'
}
