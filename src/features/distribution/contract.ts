import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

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

/** A member below a distributor, with times in seconds. */
export type FenxiaoTeamMember = typeof noTeamMember
const noTeamMember = {
  member_id: 0,
  /** Is a distributor, too, since `audit_time`. */
  is_fenxiao: false,
  fenxiao_name: '',
  level_name: '',
  /** The name of a customer. */
  nickname: '',
  full_address: '',
  audit_time: 0,
  reg_time: 0,
}

/**
 * The user's own team. `level` 0: the customers whom he has recommended, 1 the distributors among them, 2 the
 * distributors below these.
 */
export const fenxiaoTeam = endpoint('/fenxiao/api/fenxiao/team', {
  fields: typed<PageFields & { level: number }>(),
  data: pageOf(noTeamMember),
})
