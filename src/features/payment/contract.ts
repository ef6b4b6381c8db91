import { anything, optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields } from '../../services/endpoint.ts'
import { toCents } from '../../services/money.ts'

/** What is to be paid under a trade number: an order, several together, a recharge or a customer card. */
export type PayInfo = typeof noPayInfo
const noPayInfo = {
  out_trade_no: '',
  pay_money: '',
  /** What the customer pays for, in words. */
  pay_body: '',
  /** 0 unpaid, 2 paid. Any other may only mean that a payment was begun. */
  pay_status: 0,
  /** The order's delivery: 2 pickup, 3 local delivery, 4 virtual goods, otherwise express. */
  order_type: 1,
  order_id: 0,
}

/** Whether nothing is left to pay. */
export const isPaid = ({ pay_status, pay_money }: { pay_status: number; pay_money?: string }) =>
  pay_status === 2 || toCents(pay_money) === 0

/** `pay_type`: the names of the pay types that the shop accepts, joined by ",". */
export const payTypes = endpoint('/api/pay/type', { strict: true, data: { pay_type: '' } })

/** Whether customers may pay with their balance. */
export const balanceConfig = endpoint('/api/pay/getBalanceConfig', {
  fields: typed<NoFields>(),
  data: { balance_show: false },
})

export const payInfo = endpoint('/api/pay/info', {
  own: true,
  fields: typed<{ out_trade_no: string }>(),
  data: optional(noPayInfo),
})

const providerData: Record<string, unknown> = {}

/**
 * Starts a payment. The provider's app gets `data.data` of the answer. A mini program gets all fields of `data`. `scene` is how
 * the app was launched, or 1175 for trying out payments.
 */
export const startPayment = endpoint('/api/pay/pay', {
  own: true,
  fields: typed<{ out_trade_no: string; pay_type: string; is_matched: 0; scene?: number }>(),
  data: providerData,
})

/** With a `code` other than 0, the shop hasn't said whether the payment arrived. */
export const payStatus = endpoint('/api/pay/status', {
  own: true,
  fields: typed<{ out_trade_no: string }>(),
  data: { pay_status: 0 },
})

/** What the shop grants for a paid order. */
export type ConsumeReward = typeof noConsumeReward
const noConsumeReward = {
  point_num: 0,
  growth_num: 0,
  /** The app only shows how many there are. */
  coupon_list: [anything],
  /** When the shop grants the reward: "pay" at once, "receive" or "complete" when the order is received or completed. */
  return_point_status: '',
}

export const consumeReward = endpoint('/memberconsume/api/config/info', {
  fields: typed<{ out_trade_no: string }>(),
  data: optional({ is_use: 0, value: noConsumeReward }),
})
