/*
 * Maps the type of a prize to its picture, the words made from its own fields, and a route.
 */
import type { OwnPicture } from '@/services/pictures'
import type { Prize } from './contract'

interface Award {
  picture: OwnPicture
  /**
   * Left out for a gift and for no prize, so code that shows an award must cope without it.
   */
  text?: (prize: Prize) => string
  /** Where the customer finds the prize. */
  route?: string
}

const awards: Partial<Record<number, Award>> = {
  1: {
    picture: 'points',
    text: ({ point }) => `${point}个积分`,
    route: '/otherpages/member/point/point',
  },
  2: {
    picture: 'balance',
    text: ({ balance }) => `${balance}元红包`,
    route: '/otherpages/member/balance_detail/balance_detail',
  },
  3: {
    picture: 'coupon',
    text: ({ relate_name }) => `优惠券“${relate_name}”`,
    route: '/otherpages/member/coupon/coupon',
  },
  4: { picture: 'gift' },
}

/**
 * Also the fallback for types that aren't listed, such as 9.
 */
const nothing: Award = { picture: 'none' }

/** The kind of a prize by its `award_type`; 0 for none. */
export const awardOf = (award_type: number): Award => awards[award_type] ?? nothing
