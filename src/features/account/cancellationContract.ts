import { asSent, optional } from '../../platform/json.ts'
import { endpoint } from '../../services/endpoint.ts'
import { agreement } from './contract.ts'

/** A member's application to close the account. */
export type CancellationRecord = typeof noCancellation
const noCancellation = {
  /** 0 under review, 1 done, -1 refused. */
  status: 0,
  /** Why it was refused. */
  reason: '',
}

/** What a member loses with the account. What the shop doesn't send isn't shown. */
export type AccountAssets = typeof noAssets
const noAssets = {
  member_info: {
    nickname: '',
    balance: asSent,
    balance_money: asSent,
    point: asSent,
    growth: asSent,
    coupon_num: asSent,
    /** 1: also a distributor. */
    is_fenxiao: 0,
  },
  /** The commission as a distributor. */
  fenxiao_info: { account: asSent, account_withdraw_apply: asSent },
}

export const cancellationConfig = endpoint('/membercancel/api/membercancel/config', {
  data: {
    /** 1: the shop's staff review each application. */
    is_audit: 0,
    is_enable: 0,
  },
})
export const cancellationAgreement = agreement('/membercancel/api/membercancel/agreement')
export const accountAssets = endpoint('/membercancel/api/membercancel/accountInfo', {
  data: noAssets,
  unsure: [
    'nickname',
    'balance',
    'balance_money',
    'point',
    'growth',
    'coupon_num',
    'account',
    'account_withdraw_apply',
  ],
})
/** Has no data if the member hasn't applied. */
export const cancellationInfo = endpoint('/membercancel/api/membercancel/info', {
  data: optional(noCancellation),
})
export const applyForCancellation = endpoint('/membercancel/api/membercancel/apply', {
  data: { is_audit: 0 },
})
export const withdrawCancellation = endpoint('/membercancel/api/membercancel/cancelApply')
