import { toCents } from '../../../src/services/money.ts'
import { typesOf } from '../../catalogue/offers/couponTypes.ts'
import type { ShopState } from '../../state.ts'
import type { Member } from '../members.ts'

/** What a customer gets; money is in yuan. */
export interface Reward {
  point?: number
  growth?: number
  /** Can't be withdrawn, unlike `balance_money`. */
  balance?: string
  balance_money?: string
  /** The ids of coupon types, joined by ",". */
  coupons?: string
}

type Change = Parameters<ShopState['wallets']['book']>[1]
type Reason = Pick<Change, 'from_type' | 'type_tag' | 'create_time'>

/** Books a reward and hands out its coupons. With a `create_time`, the reward is from the past and its coupons are used. */
export function grant({ wallets, coupons }: ShopState, member: Member, reward: Reward, reason: Reason) {
  const { point = 0, growth = 0, balance, balance_money } = reward
  wallets.book(member, { ...reason, account: 'point', amount: point })
  wallets.book(member, { ...reason, account: 'growth', amount: growth })
  wallets.book(member, { ...reason, account: 'balance', amount: toCents(balance) || 0 })
  wallets.book(member, { ...reason, account: 'balance_money', amount: toCents(balance_money) || 0 })
  const { type_tag: related_id, create_time: received } = reason
  for (const type of typesOf(reward.coupons)) {
    coupons.give(type, member.member_id, { related_id, received, isUsed: received !== undefined })
  }
}
