/*
 * Turns birthday and festival records into one common shape, so that a single popup can show both.
 * Each kind supplies its own texts and a style for writing amounts, and a shared function builds
 * the list of rewards from them. The rewards are grouped by the screen where the member can see
 * them, in the order points, balance, coupons.
 */
import type { RewardItem } from '@/features/account/reward/rewards'
import type { BirthdayGift, FestivalGift, GiftRewards } from '@/features/member/rewardContract'
import type { OwnPicture } from '@/services/pictures'

/** A gift as its popup shows it. */
export interface Gift {
  picture: OwnPicture
  /** The heading above the greeting, or the one above the rewards. */
  title?: string
  subtitle?: string
  greeting: string
  message: string
  /**
   * Groups without gifts are left out, so this may be empty.
   */
  rewards: RewardItem[]
  /** The greatest height of the list of rewards, in layout units. */
  height: number
}

const asReceived = (amount: string) => amount
/**
 * Drops all trailing zeros: 5.50 becomes 5.5, and 10.00 becomes 10.
 */
const asNumber = (amount: string) => String(Number(amount))
/**
 * Cuts a fraction only if it is all zeros: 20.00 becomes 20, but 8.50 stays as it is.
 */
const withoutZeros = (amount: string) => amount.replace(/\.0*$/, '')

/** How amounts are written. */
interface Style {
  point: (amount: string) => string
  pointUse: string
  money: (amount: string) => string
  discount: (amount: string) => string
}

const orderUse = '用于下单时抵现或兑换商品等'

function rewardsIn({ point, coupon_list, ...money }: GiftRewards, style: Style): RewardItem[] {
  // The amount and its description are chosen together, because the two kinds of balance sit in
  // different fields: any type but 0 means money that can be withdrawn.
  const [amount, use] = money.balance_type
    ? [money.balance_money, '可提现红包']
    : [money.balance, '不可提现红包']
  // The money here is the coupon's own and hides the outer object of that name, which holds the
  // balance fields. A coupon of an unknown type keeps its place in the list, with an empty amount.
  const amountOf = ({ type, money, discount }: GiftRewards['coupon_list'][number]) => {
    if (type === 'reward') return `${asNumber(money)}元优惠券`
    return type === 'discount' ? `${style.discount(discount)}折` : ''
  }
  // Amounts arrive as text and are compared as numbers. Zero, or text that isn't a number, gives
  // an empty group.
  const items = [
    {
      route: '/otherpages/member/point_detail/point_detail',
      gifts: Number(point) > 0 ? [{ amount: `${style.point(point)}积分`, use: style.pointUse }] : [],
    },
    {
      route: '/otherpages/member/balance_detail/balance_detail',
      gifts: Number(amount) > 0 ? [{ amount: `${style.money(amount)}元红包`, use }] : [],
    },
    {
      route: '/otherpages/member/coupon/coupon',
      gifts: coupon_list.map((coupon) => ({ amount: amountOf(coupon), use: orderUse })),
    },
  ]
  return items.filter(({ gifts }) => gifts.length)
}

export const birthdayGiftOf = (record: BirthdayGift): Gift => ({
  picture: 'birthday',
  greeting: `Dear  ${record.nickname}`,
  message: record.blessing_content || '感谢您一直以来的支持，在您生日到来之际，特为您送上最真诚的祝福！',
  subtitle: '生日贺礼',
  rewards: rewardsIn(record, {
    point: asNumber,
    pointUse: orderUse,
    money: asNumber,
    discount: asReceived,
  }),
  height: 300,
})

/** The room that a text takes, in half Chinese characters. */
const widthOf = (text: string) =>
  [...text].reduce(
    (width, sign) => width + (sign <= '~' || (sign >= '\uff60' && sign <= '\uff9f') ? 1 : 2),
    0,
  )

/**
 * Empty texts from the shop fall back to standard ones, with xx for a festival without a name. The
 * limit of 38 for the remark is met by 19 Chinese characters or 38 Latin letters; anything wider
 * lowers the list from 360 to 300.
 */
export const festivalGiftOf = (
  { activity_name, remark, award_list }: FestivalGift,
  nickname: string,
): Gift => ({
  picture: 'festival',
  title: activity_name,
  greeting: `Dear ${nickname}`,
  message: remark || `感谢您一直以来的支持，为回馈会员，商城${activity_name || 'xx'}节日，为您提供以下福利`,
  rewards: rewardsIn(award_list, {
    point: asReceived,
    pointUse: '用于参与活动购买商品时抵扣',
    money: withoutZeros,
    discount: withoutZeros,
  }),
  // A long message leaves less room.
  height: widthOf(remark) > 38 ? 300 : 360,
})
