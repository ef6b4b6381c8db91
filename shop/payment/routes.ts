/*
 * Tells the app how a payment can be made, how it stands, where to pay it and what reward it
 * brings. The state lives in the shop's payments, whose infoOf refuses unknown and closed numbers,
 * so no handler here has to check for a missing payment.
 */
import {
  balanceConfig,
  consumeReward,
  payInfo,
  payStatus,
  payTypes,
  startPayment,
} from '../../src/features/payment/contract.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const paymentRoutes = [
  on(payTypes, () => ok({ pay_type: 'alipay,wechatpay' })),
  on(balanceConfig, () => ok({ balance_show: 1 })),
  on(payInfo, ({ fields, shop }) => ok(shop.payments.infoOf(fields.out_trade_no))),
  on(payStatus, ({ fields, shop }) => ok(shop.payments.infoOf(fields.out_trade_no))),
  on(startPayment, ({ fields, shop, origin, member }) => {
    member()
    const { out_trade_no, pay_status } = shop.payments.infoOf(fields.out_trade_no)
    // Settling sets the status to 2, so a paid payment gets no second address.
    if (pay_status === 2) throw new Refusal('该订单已支付')
    return ok({ data: `${origin}/_shop/pay?out_trade_no=${out_trade_no}&pay_type=${fields.pay_type}` })
  }),
  on(consumeReward, ({ fields, shop, visitor }) => {
    const { order_id, pay_money } = shop.payments.infoOf(fields.out_trade_no)
    const order = shop.orders.all.find((other) => other.order_id === order_id)
    // Only the buyer is rewarded, not somebody else who pays. An order that is already closed was refunded and brings nothing.
    const brings = order?.buyer === visitor && order?.status !== 'closed'
    // Part of a yuan brings nothing: 99.80 gives 99 points, and 0.50 gives 0, which also turns
    // is_use to 0.
    const points = brings ? Math.floor(Number(pay_money)) : 0
    return ok({
      is_use: points ? 1 : 0,
      value: { point_num: points, growth_num: points, coupon_list: [], return_point_status: 'complete' },
    })
  }),
]
