/*
 * Answers the goods screen of a group purchase, when it opens and when another size is chosen,
 * with one function building both records.
 */
import { groupbuyInfo, groupbuyDetail } from '../../../src/features/promotions/groupbuy/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { on } from '../../protocol.ts'
import { goodsAnswers, promotionRecord } from '../goodsRecord.ts'
import { groupbuys } from './offers.ts'

const answers = goodsAnswers(groupbuys, 'groupbuy_id', (offer, viewer, sku_id) => {
  const { record, line } = promotionRecord(offer, viewer, sku_id)
  const { id: groupbuy_id, buy_num } = offer
  // The record's `price` stays the regular one; the promotion's price is only in `groupbuy_price`.
  return { ...record, groupbuy_id, buy_num, groupbuy_price: formatCents(line.price) }
})

export const groupbuyDetailRoutes = [on(groupbuyDetail, answers.detail), on(groupbuyInfo, answers.info)]
