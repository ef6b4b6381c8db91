import { assumedPaths } from '../../assumed.ts'
import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'

/** The operator's names for the referral programme and its parts. */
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
export const fenxiaoWords = endpoint(assumedPaths.fenxiaoWords, { data: usualWords })

/** What a distributor has achieved, or has to achieve for the next level. Money in yuan. */
const noAchievements = {
  one_fenxiao_order_num: '0',
  one_fenxiao_order_money: '0',
  one_fenxiao_total_order: '0',
  order_num: '0',
  order_money: '0',
  one_child_num: '0',
  one_child_fenxiao_num: '0',
}
export type Achievement = keyof typeof noAchievements

/** A member as a distributor. Money in yuan. */
export type FenxiaoInfo = typeof noFenxiao
const noFenxiao = {
  /** 0 for a member who isn't a distributor. */
  fenxiao_id: 0,
  member_id: 0,
  fenxiao_name: '',
  nickname: '',
  headimg: '',
  level_id: 0,
  level_name: '',
  /** The distributor directly above this one. */
  parent_name: '',
  /** Commission in all, withdrawn, applied for, and what is left. */
  total_commission: '0.00',
  account_withdraw: '0.00',
  account_withdraw_apply: '0.00',
  account: '0.00',
  /** What can be withdrawn now, and what is still to come for this month's orders. */
  avaliable_withdraw_money: '0.00',
  avaliable_withdraw_inhand_money: '0.00',
  today_commission: '0.00',
  in_progress_money: '0.00',
  today_order_money: '0.00',
  /** The days of a month on which commission is paid out. */
  config: { fenxiao_start: 0, fenxiao_end: 0 },
  ...noAchievements,
  condition: {
    /** What the next level asks for; absent at the top. */
    last_level: optional({
      level_name: '',
      /** 1: one of the achievements is enough. */
      upgrade_type: 0,
      ...noAchievements,
    }),
  },
}

/** Without data for a member who hasn't applied yet. */
export const fenxiaoDetail = endpoint('/fenxiao/api/fenxiao/detail', { data: optional(noFenxiao) })
/** A picture with a QR code that opens `page` and names the user as the sharer. */
export const fenxiaoPoster = endpoint('/fenxiao/api/fenxiao/poster', {
  fields: typed<{ page: string; qrcode_param: string }>(),
  data: { path: '' },
  needs: 'path',
})
export const fenxiaoTeamNumber = endpoint('/fenxiao/api/fenxiao/teamnum', { data: 0 })

export const fenxiaoLevels = endpoint('/fenxiao/api/Level/lists', {
  strict: true,
  data: [{ level_id: 0, level_name: '' }],
})
/** What the distributors above a buyer earn, from the nearest on, in percent. */
export const fenxiaoRates = endpoint('/fenxiao/api/fenxiao/level', {
  fields: typed<{ level: number }>(),
  data: { level_id: 0, one_rate: '', two_rate: '', three_rate: '' },
})

/** A member below a distributor, with times in seconds. */
export type FenxiaoTeamMember = typeof noTeamMember
const noTeamMember = {
  member_id: 0,
  /** The member is also a distributor, since `audit_time`. */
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
 * The user's own team. `level` 0: the customers whom the user has recommended, 1: the distributors among them, 2: the
 * distributors below those.
 */
export const fenxiaoTeam = endpoint('/fenxiao/api/fenxiao/team', {
  fields: typed<PageFields & { level: number }>(),
  data: pageOf(noTeamMember),
})
/** The team of a member of the user's team, with the same levels. */
export const fenxiaoSubTeam = endpoint('/fenxiao/api/fenxiao/subTeam', {
  fields: typed<PageFields & { level: number; member_id: string }>(),
  data: pageOf(noTeamMember),
})

/** What was sold to each member of a team, together with everybody below that member, in yuan. */
export const fenxiaoSales = endpoint('fenxiao/api/fenxiao/saleLists', {
  /** Days as in 2024-03-05, or empty. `member_id`: whose team, unless it is the user's own. */
  fields: typed<PageFields & { level: number; start_date: string; end_date: string; member_id?: string }>(),
  /** `PY` of ordinary medicines, `KX` of sales-controlled goods, and `ALL` together. */
  data: pageOf({ ...noTeamMember, PY: '', KX: '', ALL: '' }),
})
