export interface RewardCoupon {
  coupon_name: string
  /** The minimum order, or 0. */
  at_least?: number | string
  /** "discount"; anything else is a fixed reduction. */
  type?: string
  /** In tenths: with 9.5, 95 % remain to pay. */
  discount?: number | string
  /** In yuan. */
  money?: number | string
}

/** The gifts for registering. */
export interface RegisterReward {
  point?: number | string
  growth?: number | string
  /** In yuan. */
  balance?: number | string
  coupon_list?: RewardCoupon[]
}

export interface RewardEndpoints {
  /** `is_use` 1: switched on. */
  '/memberregister/api/Config/Config': { data: { is_use: number; value: RegisterReward } }
}
