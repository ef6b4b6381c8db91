/*
 * Answers the two requests for a single presale product. Both go through one mapping, which adds
 * the schedule, the deposit and the customer's remaining allowance to the common promotion record.
 */
import { presaleInfo, presaleDetail } from '../../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { presales, scheduleOf, worthOf } from '../../catalogue/offers/presales.ts'
import { on } from '../../protocol.ts'
import { goodsAnswers, promotionRecord } from '../goodsRecord.ts'
import { memberPriceOf } from './memberPrice.ts'

/**
 * The line's price is the deposit, so the member price and the price that the deposit covers are
 * worked out separately. A member price of 0 means there is none.
 */
const answers = goodsAnswers(presales, 'id', (offer, viewer, sku_id) => {
  const { record, line } = promotionRecord(offer, viewer, sku_id)
  const { id: presale_id, goods, presale_num } = offer
  // With a limit of 2 and 3 already bought, buying_num is held at 0 rather than sent as -1.
  const booked = viewer.shop.stock.purchased(goods, viewer.member?.member_id)
  return {
    ...record,
    ...scheduleOf(offer, viewer.now),
    presale_id,
    presale_num,
    presale_stock: record.stock,
    member_price: formatCents(memberPriceOf(line, viewer) ?? 0),
    presale_deposit: formatCents(line.price),
    presale_price: formatCents(worthOf(offer, line)),
    purchased_num: booked,
    buying_num: Math.max(presale_num - booked, 0),
  }
})

export const presaleDetailRoutes = [on(presaleDetail, answers.detail), on(presaleInfo, answers.info)]
