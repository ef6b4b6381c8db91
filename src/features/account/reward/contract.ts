import { optional } from '../../../platform/json.ts'
import { endpoint } from '../../../services/endpoint.ts'

export type RewardCoupon = typeof noRewardCoupon
const noRewardCoupon = {
  coupon_name: '',
  /** The minimum order, or 0. */
  at_least: '',
  /** "discount"; anything else is a fixed reduction. */
  type: '',
  /** In tenths: with 9.5, 95 % remain to pay. */
  discount: '',
  /** In yuan. */
  money: '',
}

/** The gifts for registering. */
export type RegisterReward = typeof noReward
export const noReward = {
  point: 0,
  growth: 0,
  /** In yuan. */
  balance: '',
  coupon_list: [noRewardCoupon],
}

/** `is_use` 1: switched on. */
export const registerReward = endpoint('/memberregister/api/Config/Config', {
  data: { is_use: 0, value: optional(noReward) },
})
