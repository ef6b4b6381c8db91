import type { SalesmanInfo } from '@/features/staff/contract'
import type { PoolCustomer } from '@/features/staff/pool/contract'

/** The customers, those to be visited, or how often each was reserved. */
export type PoolTab = '0' | '1' | '2'

/** The tabs of the pool. They depend on who has opened it: a salesman with this level, or the national agent ("all"). */
export function returnFilterOption(type = '', level = ''): { text: string; state: PoolTab }[] {
  const customers = { text: '客户', state: '0' } as const
  if (type === 'salseman' && level === '3') return [customers, { text: '填写拜访信息', state: '1' }]
  if (type === 'salseman' || type === 'all') return [customers, { text: '预约统计', state: '2' }]
  return [customers]
}

export const reserved = '已预约'
export const free = '未预约'

/** What a member of staff may do with a customer. Only salesmen who serve customers reserve them. */
export function rightsTo(
  { appointment_status, appointmen_salesman_id, visit_time }: PoolCustomer,
  salesman: SalesmanInfo | undefined,
) {
  const holds =
    appointment_status === reserved &&
    salesman !== undefined &&
    salesman.salesman_id > 0 &&
    salesman.salesman_id === appointmen_salesman_id
  const reserves = salesman?.level === 3
  return {
    holds,
    canReserve: reserves && (holds || appointment_status === free),
    canVisit: reserves && holds && !visit_time,
  }
}
