/*
 * Prices a topic order of one line: it finds the line by its id, checks that the viewer may buy
 * the goods, and takes the price from the line and free shipping and the name from its campaign.
 */
import { topicOrder } from '../../../src/features/promotions/topic/contract.ts'
import { lineWith } from '../../catalogue/offers/offer.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { topics } from './offers.ts'

export const topicCheckout = checkoutKind({
  endpoints: topicOrder,
  allows: ['coupons', 'invoice'],
  read({ topic_goods_id, num }, viewer) {
    // The empty object lets an unknown id reach the refusal below instead of failing here.
    const { offer, line } = lineWith(topics, topic_goods_id) ?? {}
    if (!offer || !line) throw new Refusal('活动已结束')
    checkGoods(line.sku, viewer)
    return {
      lines: [promotedLine(line.sku, line.price, readNum(num), { source: line })],
      promotion: { type: 'topic', name: '专题活动' },
      shipsFree: offer.freeShipping,
      terms: { topic_info: { topic_name: offer.name } },
    }
  },
})
