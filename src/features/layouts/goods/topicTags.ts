import type { Topic } from '@/features/promotions/topic/contract'
import { toCents } from '@/services/money'

/** Members who pay less anyway have nothing from the discount. */
function isDiscounted({ promotion_type, discount_price, member_price }: Topic) {
  const member = toCents(member_price)
  return promotion_type === 1 && !(member > 0 && member <= toCents(discount_price))
}

export const offerChips = (topic: Topic) => [
  ...(topic.is_free_shipping === 1 ? ['包邮'] : []),
  ...(isDiscounted(topic) ? ['限时折扣'] : []),
]
