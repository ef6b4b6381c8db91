/*
 * Answers with the member's wallet, the number of coupons and, for a distributor, the
 * distributor's details. Used and expired coupons are not counted, and for other members
 * is_fenxiao is 0 and fenxiao_info stays undefined.
 */
import { accountAssets } from '../../src/features/account/cancellationContract.ts'
import { ok, on } from '../protocol.ts'
import { infoOf } from './info.ts'

/** What members lose when they close their account, including what they have as distributors. */
export const assetRoute = on(accountAssets, (call) => {
  const { shop } = call
  const member = call.member()
  const { balance, balance_money, point } = shop.wallets.of(member)
  const coupon_num = shop.coupons.usable(member.member_id).length
  const { nickname } = member
  const distributor = shop.distribution.of(member)
  const is_fenxiao = distributor ? 1 : 0
  return ok({
    member_info: { nickname, balance, balance_money, point, coupon_num, is_fenxiao },
    fenxiao_info: distributor && infoOf(shop, distributor),
  })
})
