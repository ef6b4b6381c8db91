import { redirectTo, returnRoute } from '@/services/navigation'

/** Returns to `back`, as the screen was given it, or goes to the customer centre. */
export const leaveAfterLogin = (back?: string) =>
  redirectTo(returnRoute(back) ?? '/pages/member/index/index', {}, 'reLaunch')
