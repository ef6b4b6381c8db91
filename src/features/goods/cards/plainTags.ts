import type { GoodsSku } from '../contract'

const recommended: Partial<Record<number, string>> = { 1: '新品', 2: '精品', 3: '推荐' }

/** The tag on the picture of a plain goods card. */
export const recommendedTag = ({ recommend_way }: Pick<GoodsSku, 'recommend_way'>) =>
  recommended[recommend_way] ?? ''

interface Tagged {
  attr?: { attr_country_code: string }
  is_getfree: boolean | number
  promotion_type: string | number
}

/** The tags below the name on a plain goods card. */
export const plainChips = ({ attr, is_getfree, promotion_type }: Tagged) => [
  ...(attr?.attr_country_code ? ['国家码'] : []),
  ...(is_getfree ? ['换购'] : []),
  ...(Number(promotion_type) === 1 ? ['特价'] : []),
]
