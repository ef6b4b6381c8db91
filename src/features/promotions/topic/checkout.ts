import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { topicOrder } from './contract'

/** An order in a campaign. */
export const topicCheckout: CheckoutKind<OrderTerms<typeof topicOrder>> = {
  seed: orderSeeds.topicOrderCreateData,
  endpoints: topicOrder,
  invoice: 'offered',
  activity: { name: '专题活动', text: ({ topic_info }) => topic_info.topic_name },
}
