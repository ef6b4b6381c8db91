import { optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'
import { staffPageOf, type SalesmanField } from './contract.ts'

/** What salesmen earn with a goods item in a region: those of the region itself and of the two levels above. */
export type RegionCommission = typeof noCommission
const noCommission = {
  first_name: '',
  second_name: '',
  region_name: '',
  one_commission: '',
  two_commission: '',
  three_commission: '',
}

interface CommissionFields extends PageFields {
  goods_id: number | ''
  /** 0 ordinary, 1 flash sale, 2 discount, 3 combination package. */
  promotion_type: number
}
const fields = typed<CommissionFields>()
const data = optional([noCommission])

/** For the national agent. */
export const allCommissions = endpoint('/staff/api/salesman/getCommissionList', { fields, data })
/** For managers. */
export const goodsCommissions = endpoint('/staff/api/salesman/getGoodsCommission', { fields, data })

/** What a salesman has got for a task. */
const noReward = { id: 0, name: '', task_type_name: '', task_time: '', created_at: '', money: '' }
export const rewardList = endpoint('/staff/api/Salesman/rewardList', {
  fields: typed<SalesmanField & { month?: string } & PageFields>(),
  data: staffPageOf(noReward),
})
