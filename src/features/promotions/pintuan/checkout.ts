import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { groupPayment } from '../groups/groupPayment'
import { pintuanOrder } from './contract'
import { pintuanKind } from './groupKind'

/** A place in a group purchase. */
export const pintuanCheckout: CheckoutKind<OrderTerms<typeof pintuanOrder>> = {
  seed: orderSeeds.pintuanOrderCreateData,
  endpoints: pintuanOrder,
  hasForm: true,
  invoice: 'offered',
  goods: { picture: 'goods_image' },
  activity: { name: '拼团', text: ({ pintuan_info }) => pintuan_info.pintuan_name },
  payment: groupPayment(orderSeeds.pintuanOrderCreateData, pintuanKind),
}
