import { optional } from '../../../platform/json.ts'
import { endpoint, typed } from '../../../services/endpoint.ts'
import { agreement } from '../../account/contract.ts'

/** What a customer gets for growth, or with a customer card. */
export type MemberLevel = typeof noMemberLevel
export const noMemberLevel = {
  level_id: 0,
  level_name: '',
  /** The growth that it takes. */
  growth: 0,
  remark: '',
  /** Above 0: orders are sent free of charge. */
  is_free_shipping: 0,
  /** The percentage of the price that is left to pay. */
  consume_discount: 0,
  /** Orders bring this many times the usual points. */
  point_feedback: '',
  /** What comes with it once: points, money in yuan, and the ids of coupon types, joined by ",". */
  send_point: 0,
  send_balance: '',
  send_coupon: '',
}

/** The prices of a customer card, by "week", "month", "quarter" and "year". Periods for which it isn't sold are missing. */
export const noCharges: Partial<Record<string, string | number>> = {}

/** A level that can be bought for a while. */
export type CustomerCard = typeof noCustomerCard
export const noCustomerCard = {
  ...noMemberLevel,
  charge_rule: noCharges,
  /** 1: the card comes with a recharge. */
  charge_type: 0,
  /** The colour behind its picture. */
  bg_color: '',
}

export const memberLevels = endpoint('/api/memberlevel/lists', {
  strict: true,
  needs: true,
  data: optional([noMemberLevel]),
})
export const customerCards = endpoint('/supermember/api/membercard/lists', {
  strict: true,
  needs: true,
  data: optional([noCustomerCard]),
})
export const cardAgreement = agreement('/supermember/api/membercard/agreement')
export const createCardOrder = endpoint('/supermember/api/ordercreate/create', {
  strict: true,
  fields: typed<{ level_id: number; period_unit: string }>(),
  data: { out_trade_no: '' },
  needs: 'out_trade_no',
})
