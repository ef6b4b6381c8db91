import type { InvitedFriend, InviteProgramme } from '@/features/member/rewardContract'

const couponCount = ({ coupon }: InviteProgramme) => coupon.split(',').filter(Boolean).length

/** The kinds of rewards that a programme gives, in display order. */
export function programmeRewards(programme: InviteProgramme) {
  const { balance, point } = programme
  const coupons = couponCount(programme)
  const kinds = [
    { type: 'balance', name: '现金红包', amount: `￥${balance}`, line: `可得${balance}元红包奖励` },
    { type: 'point', name: '积分', amount: String(Math.trunc(Number(point))), line: `可得${point}积分` },
    { type: 'coupon', name: '优惠券', amount: `${coupons}张`, line: `可得${coupons}张优惠券` },
  ]
  return kinds.filter(({ type }) => JSON.stringify([programme.type]).includes(type))
}

/** How many friends bring rewards; absent while the programme isn't known. */
export function limitText({ max_fetch }: InviteProgramme) {
  if (max_fetch < 0) return undefined
  return max_fetch ? `奖励上限为${max_fetch}人` : '可得奖励不受限制'
}

/** What a friend has brought. */
export const friendReward = ({ balance, point, coupon_num }: InvitedFriend) =>
  [
    Number(balance) > 0 ? `${balance}元现金红包` : '',
    point > 0 ? `${Math.trunc(point)}积分` : '',
    coupon_num > 0 ? `${coupon_num}张优惠券` : '',
  ]
    .filter(Boolean)
    .join('+')
