import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

/** Whether and how much a salesman can withdraw now: his commission ("order") or his rewards ("reward"). */
export type WithdrawalInfo = typeof noWithdrawalInfo
const noWithdrawalInfo = {
  withdrawal_money: '0',
  /** Why he can't; empty when he can. */
  errMsg: '',
  config: {
    min: 0,
    max: 0,
    /** The fee in percent. */
    rate: 0,
    /** The shop's word for commission. */
    salesman_words: '',
  },
}
export const withdrawalInfo = endpoint('staff/api/SalesmanWithdrawal/info', {
  fields: typed<{ type: 'order' | 'reward' }>(),
  data: optional(noWithdrawalInfo),
})
