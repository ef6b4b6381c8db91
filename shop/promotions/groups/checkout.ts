/*
 * Makes the checkout for any promotion in which customers buy together in a group. The caller
 * supplies the offers and `saleOf`, which tells the sale behind an offer. `read` looks for the
 * group to join, prices the line accordingly, and hands on a callback that takes the place.
 */
import type { pintuanOrder } from '../../../src/features/promotions/pintuan/contract.ts'
import { lineWith } from '../../catalogue/offers/offer.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { readNum, type CheckoutKind } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { groupFor, takePlace, type GroupSale } from './groups.ts'
import { leaderPrice, type GroupOffer } from './offers.ts'

interface Groups<Each extends GroupOffer> {
  endpoints: typeof pintuanOrder
  name: string
  offers: readonly Each[]
  saleOf: (offer: Each) => GroupSale
}

/** Buys a place in a group that others have started, or in a new one. */
export const groupCheckout = <Each extends GroupOffer>({
  endpoints,
  name,
  offers,
  saleOf,
}: Groups<Each>): CheckoutKind => ({
  endpoints,
  allows: ['coupons', 'invoice', 'form'],
  read({ pintuan_goods_id, group_id, num: text }, viewer) {
    const { offer, line } = lineWith(offers, pintuan_goods_id) ?? {}
    if (!offer || !line) throw new Refusal('活动已结束')
    checkGoods(line.sku, viewer)
    const num = readNum(text)
    const { buy_num, goods, pintuan_num } = offer
    // `buy_num` is the most for one purchase here, so a quantity equal to it passes.
    if (num > buy_num) throw new Refusal(`该商品每次最多购买${buy_num}${goods.unit}`)
    const sale = saleOf(offer)
    const group = groupFor(viewer, sale, group_id)
    // Without a group the customer starts one and pays `leaderPrice`; whoever joins pays the
    // line's price.
    return {
      lines: [promotedLine(line.sku, group ? line.price : leaderPrice(line), num, { source: line })],
      promotion: { type: sale.promotion, name },
      terms: { pintuan_info: { pintuan_name: `${goods.name} ${pintuan_num}人团` } },
      // `read` itself takes no place. That happens when this callback runs, with the sale and
      // group found above.
      paid: (order) => takePlace(viewer.shop, order, sale, group),
    }
  },
})
