import type { Reward } from '../../account/reward/grant.ts'
import { offersFrom, type Offer } from '../../catalogue/offers/offer.ts'
import type { GroupOffer } from '../groups/offers.ts'

/** When a group is full, a draw decides who gets the goods. The others get their money back with a reward. */
export interface PinfanOffer extends GroupOffer {
  /** How many win. */
  chengtuan_num: number
  /** One of money, points and a coupon. */
  reward: Reward
}

const terms = (pintuan_num: number, chengtuan_num: number, buy_num: number, reward: Reward) => ({
  pintuan_num,
  chengtuan_num,
  buy_num,
  reward,
  is_single_buy: 1 as const,
})

export const pinfans = offersFrom<Omit<PinfanOffer, keyof Offer>>({
  红枣姜茶: [9.9, terms(5, 1, 2, { balance_money: '2.00' })],
  菊花决明子茶: [15.9, { ...terms(3, 2, 1, { point: 50 }), is_single_buy: 0 }],
  维生素E软胶囊: [16.8, terms(3, 1, 2, { coupons: '7' })],
  // Outside a group, it is only sold in fives, which the group's screen doesn't know.
  板蓝根颗粒: [9.9, { ...terms(2, 1, 10, { balance_money: '1.50' }), is_single_buy: 0 }],
  儿童钙铁锌颗粒: [29.9, terms(5, 2, 2, { balance_money: '5.00' })],
})

/** As the app gets it: 1 or 2 money, 3 a coupon, 4 points. */
export function rewardOf({ reward }: PinfanOffer) {
  if (reward.coupons) return { reward_type: 3, reward_type_num: '1' }
  if (reward.point) return { reward_type: 4, reward_type_num: String(reward.point) }
  return { reward_type: 2, reward_type_num: reward.balance_money }
}
