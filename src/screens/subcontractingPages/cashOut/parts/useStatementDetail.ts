import { cashOutTime } from '@/features/staff/cashOutTime'
import { salesmanInfo } from '@/features/staff/contract'
import type { MonthlyStatement } from '@/features/staff/withdrawalContract'
import { redirectTo } from '@/services/navigation'
import { request } from '@/services/request'
import { getStartAndEndDate } from '@/services/time'
import { useLoad } from '@/ui/states/useLoad'

/** Opens what is behind a statement: the orders or the rewards of its month. */
export function useStatementDetail({ withId = true } = {}) {
  const salesman = useLoad(() => request(salesmanInfo), { once: true })

  return function toDetail({ type, statistics_time }: MonthlyStatement) {
    const days = getStartAndEndDate(statistics_time)
    if (!days) return
    if (type !== 'order') {
      return redirectTo('/subcontractingPages/awardList/awardList', { month: statistics_time })
    }
    cashOutTime.set(days)
    // Even if the name hasn't loaded yet, the shop answers with the salesman's own orders.
    redirectTo('/subcontractingPages/order/order', {
      needTime: true,
      salesman: salesman.data?.salesman_name,
      type: 2,
      ...(withId && { salesman_id: salesman.data?.salesman_id }),
    })
  }
}
