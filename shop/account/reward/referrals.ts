import type { ShopState } from '../../state.ts'
import type { Member } from '../members.ts'
import { grant, type Reward } from './grant.ts'

/** What customers get for inviting others. */
export const programme = {
  remark:
    '1. 好友通过您分享的海报或链接进入商城并注册成功，即视为邀请成功。\n2. 奖励在好友注册后立即发放，可在余额、积分和优惠券中查看。\n3. 同一单位重复注册不计入邀请人数。',
  balance: '5.00',
  point: 50,
  coupon: '7',
  max_fetch: 20,
}

/** A customer who registered through an invitation. */
interface Referral {
  id: number
  /** The member who sent the invitation. */
  member_id: number
  nickname: string
  headimg: string
  create_time: number
  reward: Reward
}

export const createReferrals = (): Referral[] => []

/** Notes that a customer was invited, and rewards the inviter up to `max_fetch` times. */
export function rewardInviter(
  shop: ShopState,
  inviter: Member,
  { nickname, headimg = '' }: Pick<Member, 'nickname' | 'headimg'>,
  create_time?: number,
) {
  const { member_id } = inviter
  const { balance, point, coupon: coupons, max_fetch } = programme
  const isRewarded = shop.referrals.filter((other) => other.member_id === member_id).length < max_fetch
  const reward = isRewarded ? { balance, point, coupons } : {}
  const id = shop.referrals.length + 1
  const time = create_time ?? Math.floor(Date.now() / 1000)
  shop.referrals.unshift({ id, member_id, nickname, headimg, create_time: time, reward })
  grant(shop, inviter, reward, { from_type: 'memberrecommend', type_tag: id, create_time })
}
