import { formatCents } from '../../../src/services/money.ts'
import type { GroupOffer } from '../groups/offers.ts'
import { offersFrom, type Offer } from '../offers.ts'

/** A full group is drawn: some of it get the goods, and the others their money back with a reward. */
export interface PinfanOffer extends GroupOffer {
  /** How many win. */
  chengtuan_num: number
  reward: Reward
}

/** Cents for the balance, the id of a kind of coupon, or points. */
export type Reward = { money: number } | { coupon: number } | { points: number }

const terms = (pintuan_num: number, chengtuan_num: number, buy_num: number, reward: Reward) => ({
  ...{ pintuan_num, chengtuan_num, buy_num, reward },
  is_single_buy: 1 as const,
})

export const pinfans = offersFrom<Omit<PinfanOffer, keyof Offer>>({
  红枣姜茶: [13.9, terms(5, 1, 2, { money: 200 })],
  菊花决明子茶: [15.9, { ...terms(3, 2, 1, { points: 50 }), is_single_buy: 0 }],
  维生素E软胶囊: [16.8, terms(3, 1, 2, { coupon: 7 })],
  板蓝根颗粒: [9.9, terms(2, 1, 10, { money: 150 })],
  儿童钙铁锌颗粒: [29.9, terms(5, 2, 2, { money: 500 })],
})

/** As the app gets it: 1 or 2 money, 3 a coupon, 4 points. */
export function rewardOf({ reward }: PinfanOffer) {
  if ('coupon' in reward) return { reward_type: 3, reward_type_num: '1' }
  if ('points' in reward) return { reward_type: 4, reward_type_num: String(reward.points) }
  return { reward_type: 2, reward_type_num: formatCents(reward.money) }
}
