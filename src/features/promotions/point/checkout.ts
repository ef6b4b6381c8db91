/*
 * Adapts the shared checkout to exchanges for points. The type of the item decides on delivery and
 * freight, and together with the amount due it decides whether a payment follows.
 */
import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { pointOrderPage } from '@/features/orders/pointContract'
import { toCents } from '@/services/money'
import { pointOrder } from './contract'

/** Coupons and red packets need neither delivery nor money. */
const isGoods = ({ exchange_info }: { exchange_info: { type: number } }) => exchange_info.type === 1

/** What points buy, alone or with money. */
export const pointCheckout: CheckoutKind<OrderTerms<typeof pointOrder>> = {
  seed: orderSeeds.exchangeOrderCreateData,
  endpoints: pointOrder,
  listing: ({ num, point }) => ({
    path: pointOrderPage.path,
    shownAt: '/promotionpages/point/order_list/order_list',
    fields: {},
    id: 'order_id',
    like: { num, point },
  }),
  // Coupons and red packets show a freight of '0', whatever `delivery_money` holds.
  sums: ({ exchange_info, point, delivery_money }) => [
    { name: '所需积分', text: `${point}积分` },
    { name: '运费', sign: '+', money: exchange_info.type === 1 ? delivery_money : '0' },
  ],
  points: ({ point }) => point,
  delivery: { isNeeded: isGoods },
  payment: {
    paySource: 'pointexchange',
    // Freight alone is enough: goods worth '0.00' with an `order_money` of '10.00' must be paid.
    isDue: (proposal) => isGoods(proposal) && toCents(proposal.order_money) > 0,
    limit: ({ member_account }) => member_account.balance_total,
  },
  ordered: {
    // The result screen is named only for an order with nothing to pay; otherwise no target is
    // given here.
    leadsTo: (_, hasToPay) => (hasToPay ? undefined : '/promotionpages/point/result/result'),
  },
}
