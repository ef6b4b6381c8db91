import { paysOwnPrice } from '@/features/goods/price'
import type { Topic } from '@/features/promotions/topic/contract'

export const offerChips = (topic: Topic) => [
  ...(topic.is_free_shipping === 1 ? ['包邮'] : []),
  // A member who pays less anyway gains nothing from the discount.
  ...(topic.promotion_type === 1 && !paysOwnPrice(topic) ? ['限时折扣'] : []),
]
