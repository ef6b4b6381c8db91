import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'

/** What a salesman has earned in a span of days. */
export type SalesmanTotal = typeof noTotal
const noTotal = {
  salesman_id: 0,
  salesman_name: '',
  salesman_account: '',
  level_name: '',
  parent_salesman_name: '',
  region_name: '',
  total_money: '',
}

const fields = typed<{ keyword: string; start_time: string; end_time: string } & PageFields>()
/** The totals of all salesmen next to a page of them. */
const data = optional({ data: [noTotal], total_reward: asSent, total_commission: asSent })

export const commissionTotals = endpoint('/staff/api/salesman/getSalesmanCommissionCount', { fields, data })
export const rewardTotals = endpoint('/staff/api/salesman/getSalesmanRewardCount', { fields, data })
