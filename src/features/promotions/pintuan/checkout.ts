import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { pintuanOrder } from './contract'

/** A place in a group purchase. */
export const pintuanCheckout: CheckoutKind<OrderTerms<typeof pintuanOrder>> = {
  seed: orderSeeds.pintuanOrderCreateData,
  endpoints: pintuanOrder,
  hasForm: true,
  invoice: 'offered',
  goods: { picture: 'goods_image' },
  activity: { name: '拼团', text: ({ pintuan_info }) => pintuan_info.pintuan_name },
}
