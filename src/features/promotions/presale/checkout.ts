/*
 * Describes the checkout that takes a presale's deposit: which seed it starts from, which
 * endpoints it calls, which sums it shows and how the payment is named. The deposit's name comes
 * from the goods alone, because the order's id isn't known here. The rest is paid later, from the
 * list of presale orders.
 */
import type { CheckoutKind, OrderTerms } from '@/features/checkout/kind'
import { orderSeeds } from '@/features/goods/sku/orderSeeds'
import { promotionSums } from '@/features/checkout/sums'
import { readAs } from '@/platform/json'
import { formatCents, toCents } from '@/services/money'
import { presaleOrder, presaleOrderPage } from './contract'
import { depositName } from './orderRules'

/** The deposit for goods in a presale. */
export const presaleCheckout: CheckoutKind<OrderTerms<typeof presaleOrder>> = {
  seed: orderSeeds.presaleOrderCreateData,
  endpoints: presaleOrder,
  // The new order is looked for by the three fields that also make up its deposit's name.
  listing: ({ presale_id, sku_id, num }) => ({
    path: presaleOrderPage.path,
    shownAt: '/promotionpages/presale/order_list/order_list',
    fields: { order_status: '' },
    id: 'id',
    time: 'create_time',
    like: { presale_id, sku_id, num },
  }),
  missing: '未获取到创建订单所需数据!！',
  hasForm: true,
  invoice: 'offered',
  // What the deposit takes off beyond its own amount gets a row right after the first one. With
  // `presale_money` 30.00 and a deposit of 20.00 the row says 10.00. Without other rows it stands
  // alone.
  sums(proposal, choices) {
    const [goods, ...rest] = promotionSums(proposal, choices)
    const expansion = formatCents(toCents(proposal.presale_money) - toCents(proposal.presale_deposit_money))
    return [...(goods ? [goods] : []), { name: '定金膨胀', sign: '-', money: expansion }, ...rest]
  },
  bar: { name: '定金：' },
  delivery: {
    needsWay: true,
    comesLater: true,
    toOrdinary: true,
    noStore: '店铺没有可提货的门店,请选择其他配送方式',
  },
  payment: {
    paySource: 'presale',
    // Gives a name such as `presale/3/15/2`. It has to match what `depositName` makes of the order
    // later, or the payment isn't recognised there.
    name: (seed) => depositName(readAs(seed, { presale_id: 0, sku_id: 0, num: 0 })),
    limit: ({ presale_deposit_money }) => presale_deposit_money,
  },
}
