import { formatCents } from '../../../src/services/money.ts'
import type { Viewer } from '../../goods/viewer.ts'
import { promotionRecord } from '../goodsRecord.ts'
import { timesBought } from './groups.ts'
import { leaderPrice, type GroupOffer } from './offers.ts'

/** Goods bought in groups, as their screen shows them. */
export function groupRecord(offer: GroupOffer, viewer: Viewer, sku_id?: string) {
  const { record, line } = promotionRecord(offer, viewer, sku_id)
  const { id: pintuan_id, pintuan_num, buy_num, is_single_buy, sold: order_num } = offer
  return {
    ...record,
    pintuan_id,
    pintuan_num,
    buy_num,
    is_single_buy,
    order_num,
    group_num: timesBought(offer, viewer.shop),
    pintuan_price: formatCents(line.price),
    promotion_price: formatCents(leaderPrice(line)),
  }
}
