import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** The smallest withdrawal in yuan. Any code but 0: nothing can be withdrawn today. */
export const commissionWithdrawConfig = endpoint('/fenxiao/api/config/withdraw', {
  strict: true,
  data: { withdraw: '0' },
})

export const withdrawCommission = endpoint('/fenxiao/api/withdraw/apply', {
  fields: typed<{ money: string }>(),
})

/** Commission that a distributor has asked for. */
export type CommissionWithdrawal = typeof noWithdrawal
const noWithdrawal = {
  /** 1 waiting, 2 accepted, -1 refused. */
  status: 0,
  create_time: 0,
  money: '',
  /** What reaches the distributor's balance, and the fee. */
  real_money: '',
  withdraw_rate_money: '',
}
/** `status` 0: all. */
export const commissionWithdrawals = endpoint('/fenxiao/api/withdraw/page', {
  fields: typed<PageFields & { status: number }>(),
  data: pageOf(noWithdrawal),
})

/** A change of a distributor's account. */
const noEntry = {
  id: 0,
  /** "order" for the commission of an order. */
  type: '',
  type_name: '',
  account_no: '',
  create_time: 0,
  /** Below 0 when it takes from the account. */
  money: '',
}
export const commissionLedger = endpoint('/fenxiao/api/account/page', {
  fields: typed<PageFields>(),
  data: pageOf(noEntry),
})
