/*
 * Answers the detail requests for goods in a topic campaign. Both routes look for a campaign and
 * one of its lines, then share `recordOf`, which lays the topic's price, stock and end time over
 * the plain goods record. If nothing is found, they answer without data.
 */
import { topicInfo, topicGoodsDetail } from '../../../src/features/promotions/topic/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineWith, periodOf, stockOf, type OfferLine } from '../../catalogue/offers/offer.ts'
import { viewerOf, type Viewer } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { plainRecord } from '../goodsRecord.ts'
import { topics, type TopicOffer } from './offers.ts'

const recordOf = ({ topic_id, run, freeShipping }: TopicOffer, line: OfferLine, viewer: Viewer) => ({
  ...plainRecord(line, viewer),
  id: line.id,
  topic_id,
  topic_price: formatCents(line.price),
  stock: stockOf(line, viewer.shop),
  end_time: periodOf({ run }, viewer.now).end,
  is_free_shipping: freeShipping ? 1 : 0,
})

export const topicDetailRoutes = [
  on(topicGoodsDetail, (call) => {
    // `topic_id` is looked up among the lines here, as `topic_goods_id` is at checkout;
    // `topicInfo` compares it with the campaign's own id.
    const found = lineWith(topics, call.fields.topic_id)
    return ok(found && { goods_sku_detail: recordOf(found.offer, found.line, viewerOf(call)) })
  }),

  on(topicInfo, (call) => {
    const { topic_id, sku_id } = call.fields
    const offer = topics.find((topic) => topic.topic_id === Number(topic_id))
    const line = offer?.lines.find(({ sku }) => sku.sku_id === Number(sku_id))
    return ok(offer && line && { goods_sku_detail: recordOf(offer, line, viewerOf(call)) })
  }),
]
