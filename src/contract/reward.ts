/** A coupon as the reward popup describes it. */
export interface RewardCoupon {
  coupon_name: string
  /** The least order it is good for; 0 for any. */
  at_least?: number | string
  /** "discount", or any other word for a fixed reduction. */
  type?: string
  /** The discount in tenths: 9.5 leaves 95 per cent to pay. */
  discount?: number | string
  /** The reduction in yuan. */
  money?: number | string
}

/** What a customer is given for registering. */
export interface RegisterReward {
  point?: number | string
  growth?: number | string
  /** In yuan. */
  balance?: number | string
  coupon_list?: RewardCoupon[]
}

export interface RewardEndpoints {
  /** `is_use` 1: there is a reward at present. */
  '/memberregister/api/Config/Config': { data: { is_use: number; value: RegisterReward } }
}
