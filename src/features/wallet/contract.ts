import { asSent, optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

interface AccountField {
  /** "balance", "balance_money", "point" and "growth", joined by ",". */
  account_type: string
}

/** What a customer has. The money that can be withdrawn is in `balance_money`. */
export const accountInfo = endpoint('/api/memberaccount/info', {
  needs: true,
  anyCode: true,
  fields: typed<AccountField>(),
  data: optional({ balance: '0', balance_money: '0', point: 0 }),
})

interface SumFilter {
  query_type?: 'income' | 'pay'
  /** The kind of business record. */
  from_type?: string
  /** In seconds. */
  start_time?: number
  end_time?: number
}

/** The sum of what was received ("income") or spent ("pay"), or of all changes in a period or by a kind of business record. */
export const accountSum = endpoint('/api/memberaccount/sum', {
  strict: true,
  fields: typed<AccountField & SumFilter>(),
  data: 0,
})

/** A change of an account. */
export type AccountRecord = typeof noAccountRecord
export const noAccountRecord = {
  type_name: '',
  remark: '',
  create_time: 0,
  /** Above 0 when received. */
  account_data: 0,
  /** The kind of business record behind it, and its id. */
  from_type: '',
  type_tag: asSent,
}

interface LedgerFilter extends AccountField {
  /** "0" for all. */
  from_type: string
  /** A month as in 2024-03; empty for all. */
  date: string
  /** The id of the business record; 0 for all. */
  related_id: number
}
export const accountPage = endpoint('/api/memberaccount/page', {
  fields: typed<LedgerFilter & PageFields>(),
  data: pageOf(noAccountRecord),
})

/** For each account the kinds of business records, each `{ type_name }` by its key. */
const noSources: Record<string, unknown> = {}
export const accountSources = endpoint('/api/memberaccount/fromType', {
  extra: { balance: noSources, balance_money: noSources, point: noSources },
})
