import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { seckillOrder } from './contract'

/** An order in a flash sale. */
export const seckillCheckout: CheckoutKind<OrderTerms<typeof seckillOrder>> = {
  seed: orderSeeds.seckillOrderCreateData,
  endpoints: seckillOrder,
  hasForm: true,
  invoice: 'offered',
  withoutCoupon: true,
  activity: { name: '限时秒杀', text: ({ seckill_info }) => seckill_info.seckill_name },
}
