import type { Topic } from '@/features/promotions/contract'
import { toCents } from '@/services/money'

const recommended: Partial<Record<number, string>> = { 1: '新品', 2: '精品', 3: '推荐' }

/** The tag on a topic's picture. */
export const recommendedTag = ({ recommend_way }: Topic) => recommended[recommend_way] ?? ''

/** In the styles without dates or a shade. */
export const plainChips = ({ attr, is_getfree, promotion_type }: Topic) =>
  [attr.attr_country_code && '国家码', is_getfree && '换购', promotion_type === 1 && '特价'].filter(Boolean)

/** Members who pay less anyway have nothing from the discount. */
function isDiscounted({ promotion_type, discount_price, member_price }: Topic) {
  const member = toCents(member_price)
  return promotion_type === 1 && !(member > 0 && member <= toCents(discount_price))
}

export const offerChips = (topic: Topic) =>
  [topic.is_free_shipping === 1 && '包邮', isDiscounted(topic) && '限时折扣'].filter(Boolean)
