import { formatCents } from '../../../src/services/money.ts'
import type { Sku } from '../../catalogue/catalogue.ts'
import { charges } from '../../goods/pricing.ts'
import { soldOf } from '../../goods/stock.ts'
import { termsOf, type Viewer } from '../../goods/viewer.ts'
import { promotionRecord } from '../goodsRecord.ts'
import { timesBought } from './groups.ts'
import { leaderPrice, type GroupOffer } from './offers.ts'

/** What a unit costs without a group. If the goods can be bought alone, this is the customer's own price. */
export function usualPrice({ is_single_buy }: GroupOffer, sku: Sku, viewer: Viewer) {
  const [alone] = is_single_buy ? charges(termsOf(sku, viewer), sku.goods.pack ?? 1) : []
  return formatCents(alone?.price ?? sku.price)
}

/** Goods bought in groups, as their screen shows them. */
export function groupRecord(offer: GroupOffer, viewer: Viewer, sku_id?: string) {
  const { record, line } = promotionRecord(offer, viewer, sku_id)
  const { id: pintuan_id, pintuan_num, buy_num, is_single_buy, sold: order_num } = offer
  const price = usualPrice(offer, line.sku, viewer)
  return {
    ...record,
    price,
    discount_price: price,
    pintuan_id,
    pintuan_num,
    buy_num,
    is_single_buy,
    order_num,
    // Includes what was bought alone.
    sale_num: soldOf(offer.goods),
    group_num: timesBought(offer, viewer.shop),
    pintuan_price: formatCents(line.price),
    promotion_price: formatCents(leaderPrice(line)),
  }
}
