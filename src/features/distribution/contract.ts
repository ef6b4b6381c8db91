import { endpoint } from '../../services/endpoint.ts'

/** What the operator calls his referral programme and its parts. */
export type FenxiaoWords = typeof usualWords
export const usualWords = {
  /** The programme. */
  concept: '分销',
  /** A distributor. */
  fenxiao_name: '分销商',
  /** The withdrawal of commission. */
  withdraw: '提现',
  /** A distributor's team. */
  my_team: '我的团队',
  /** The account that commission is kept in. */
  account: '佣金',
}
export const fenxiaoWords = endpoint('/fenxiao/api/config/words', { data: usualWords })
