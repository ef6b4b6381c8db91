import { optional, readAs } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'
import type { TransferFields } from '../wallet/payout/contract.ts'
import { staffPageOf } from './contract.ts'

/** A salesman earns commission ("order") and rewards. */
export type EarningKind = 'order' | 'reward'

/** Whether and how much a salesman can withdraw now, of one kind. */
export type WithdrawalInfo = typeof noWithdrawalInfo
const noWithdrawalInfo = {
  withdrawal_money: '0',
  /** Why the salesman can't withdraw anything; empty when that is possible. */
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
  needs: true,
  fields: typed<{ type: EarningKind }>(),
  data: optional(noWithdrawalInfo),
})

export const withdrawalMoney = endpoint('/staff/api/SalesmanWithdrawal/withdrawalMoney', {
  strict: true,
  data: optional({ can_withdraw: '', account_withdraw: '', account_withdraw_apply: '' }),
})

/** A statement as the shop has sent it. It goes back whole with the application for its payout. */
type SentStatement = Record<string, unknown>
const anyStatement: SentStatement = {}

/** What a salesman has earned in a month, of one kind. */
export type MonthlyStatement = ReturnType<typeof readStatement>
export const readStatement = (sent: SentStatement) => ({ ...readAs(sent, noStatement), sent })
const noStatement = {
  id: '',
  /** "order" for commission, anything else for rewards. */
  type: '',
  money: '',
  /** As in 2024-03. */
  statistics_time: '',
  /** 0 still being counted, 1 paid, 2 applied for, 3 open. */
  withdraw_status: -1,
  withdraw_status_name: '',
}

export interface StatementFilter {
  /** 1 for all at once, 2 for pages of the open ones, 0 for pages of what the other fields ask for. */
  withdraw_type: 0 | 1 | 2
  type?: string
  /** Days. */
  start_date?: string
  end_date?: string
}
export const monthlyStatements = endpoint('/staff/api/SalesmanWithdrawal/statistics', {
  needs: true,
  fields: typed<StatementFilter & PageFields>(),
  data: optional([anyStatement]),
})

export interface PayoutFields extends TransferFields {
  /** 1 for a payout through WeChat. */
  applet_type: 0 | 1
  /** Either the statements to pay out, or the kind and the amount. */
  data?: SentStatement[]
  type?: `${EarningKind}_withdraw`
  apply_money?: string
}
export const applyForPayout = endpoint('staff/api/SalesmanWithdrawal/apply', {
  strict: true,
  fields: typed<PayoutFields>(),
})

/** An application for a payout. */
export type WithdrawalRecord = typeof noRecord
const noRecord = {
  /** "order_withdraw" or "reward_withdraw". */
  type: '',
  money: '',
  /** 1 waiting, 2 approved, 3 refused. */
  status: 0,
  created_at: '',
  expand_data: {
    realname: '',
    /** The month of the statement; empty for an amount. */
    month: '',
    /** In seconds. */
    audit_time: 0,
    transfer_type_name: '',
  },
}

/** The filter for applications, besides their status. An empty field filters nothing. */
export type RecordFilter = typeof anyRecord
export const anyTime = {
  /** Months of the statements. */
  start_date: '',
  end_date: '',
  /** Days of the applications. */
  apply_start_time: '',
  apply_end_time: '',
}
export const anyRecord = { type: '', ...anyTime }
export const withdrawalList = endpoint('staff/api/SalesmanWithdrawal/withdrawalList', {
  fields: typed<typeof anyTime & { type?: string; status: number } & PageFields>(),
  data: staffPageOf(noRecord),
})
