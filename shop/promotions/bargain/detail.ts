/*
 * Answers the goods screen of a bargain and starts new bargains. The screen's record comes from
 * the shared promotion record, extended with the floor price and the viewer's running launch.
 * Starting one adds to the shop's launches, where `runningOf` finds it for the next answer.
 */
import {
  bargainInfo,
  launchBargain,
  bargainDetail,
} from '../../../src/features/promotions/bargain/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { bargains } from '../../catalogue/offers/bargains.ts'
import { lineWith, stockOf } from '../../catalogue/offers/offer.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { Refusal } from '../../refusal.ts'
import { goodsAnswers, promotionRecord } from '../goodsRecord.ts'
import { runningOf } from './launches.ts'

/** Includes the customer's own running bargain for the goods. */
const answers = goodsAnswers(bargains, 'bargain_id', (offer, viewer, sku_id) => {
  const { record, line } = promotionRecord(offer, viewer, sku_id)
  const running = runningOf(viewer.shop, offer, viewer.member)
  // The record's `stock` is that of the promotion. It moves to `bargain_stock`, and the shop's
  // stock of the size replaces it, so the spread has to come first.
  return {
    ...record,
    bargain_id: offer.id,
    floor_price: formatCents(line.price),
    bargain_stock: record.stock,
    stock: viewer.shop.stock.of(line.sku),
    launch_info: running && { launch_id: running.launch_id },
  }
})

export const bargainDetailRoutes = [
  on(bargainDetail, answers.detail),
  on(bargainInfo, answers.info),

  on(launchBargain, (call) => {
    const { fields, member, shop } = call
    const launcher = shop.staff.buyerFor(member())
    const found = lineWith(bargains, fields.id)
    if (!found) throw new Refusal('砍价活动不存在')
    checkGoods(found.line.sku, viewerOf(call))
    // Blocks only a bargain with status 0. Once it is bought, at its lowest price or out of time,
    // the same customer may start another.
    if (runningOf(shop, found.offer, launcher)) throw new Refusal('您正在砍价中')
    if (!stockOf(found.line, shop)) throw new Refusal('库存不足')
    return ok(shop.bargains.launch(found, launcher).launch_id)
  }),
]
