import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'

/** What a recharge gives besides the money. */
const gifts = {
  point: 0,
  growth: 0,
  /** The coupons' ids, joined by ",". */
  coupon_id: '',
}
export type RechargeGifts = typeof gifts

export const rechargeConfig = endpoint('/memberrecharge/api/memberrecharge/config', { data: { is_use: 0 } })

/** An amount for the balance, at its price. */
export type RechargePackage = typeof noPackage
const noPackage = { ...gifts, recharge_id: 0, face_value: '', buy_price: '', coupon_name: '' }

export const rechargePackages = endpoint('/memberrecharge/api/memberrecharge/page', {
  strict: true,
  fields: typed<PageFields>(),
  data: pageOf(noPackage),
})

export type RechargeOrder = typeof noOrder
const noOrder = { ...gifts, order_no: '', create_time: 0, buy_price: '' }

export const rechargeOrders = endpoint('/memberrecharge/api/order/page', {
  fields: typed<PageFields>(),
  data: pageOf(noOrder),
})

/** Orders a package, or with the `recharge_id` 0 any amount. Answers with the trade number. */
export const createRecharge = endpoint('/memberrecharge/api/ordercreate/create', {
  strict: true,
  fields: typed<{ recharge_id: number; face_value?: string }>(),
  data: '',
})
