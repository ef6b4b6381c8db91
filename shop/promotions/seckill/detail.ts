/*
 * Answers the two detail requests of flash sales, one by the id of the sale and one by sale and
 * size. Both find a size and pass it to `answer`, which builds its record as seen at the start of
 * the sale's slot. An unknown size or goods without a slot give an answer without data instead of
 * a refusal.
 */
import { seckillInfo, seckillDetail } from '../../../src/features/promotions/seckill/contract.ts'
import { goodsById, type Sku } from '../../catalogue/catalogue.ts'
import { slotHours } from '../../catalogue/offers/periods.ts'
import { flashSaleSlot } from '../../catalogue/offers/specials.ts'
import { detailOf } from '../../goods/detail.ts'
import { termsOf, viewerOf, type Viewer } from '../../goods/viewer.ts'
import { on, type Call } from '../../protocol.ts'
import { inFlashSale } from './record.ts'

/** Flash sales have the ids of their goods. The prices are those at the time of the sale. */
function recordFor(sku: Sku, viewer: Viewer) {
  const slot = flashSaleSlot(sku.goods, viewer.now)
  if (slot === undefined) return undefined
  // `viewer.now` is in seconds and `Date` works in milliseconds, hence the factor of 1000 both
  // ways. The day stays the viewer's, in the server's local time: with slots of 2 hours, slot 5
  // becomes 10:00 today.
  const now = new Date(viewer.now * 1000).setHours(slot * slotHours, 0, 0, 0) / 1000
  // Prices and limit are worked out for this shifted time, so they are right before the sale has
  // begun.
  const then = { ...viewer, now }
  const { limit = 0 } = termsOf(sku, then).special ?? {}
  return {
    ...inFlashSale(detailOf(sku, then)),
    goods_limit: limit,
    num: limit,
    max_buy: limit,
    is_limit: 0,
    seckill_id: sku.goods.goods_id,
    seckill_start_time: slot * slotHours * 3600,
    seckill_end_time: (slot + 1) * slotHours * 3600,
  }
}

const answer = (call: Pick<Call, 'shop' | 'visitor'>, sku?: Sku) => {
  const goods_sku_detail = sku && recordFor(sku, viewerOf(call))
  return { data: goods_sku_detail && { goods_sku_detail } }
}

export const seckillDetailRoutes = [
  on(seckillDetail, (call) => answer(call, goodsById(call.fields.seckill_id)?.skus[0])),
  on(seckillInfo, (call) => {
    const { seckill_id, sku_id } = call.fields
    return answer(
      call,
      goodsById(seckill_id)?.skus.find((sku) => sku.sku_id === Number(sku_id)),
    )
  }),
]
