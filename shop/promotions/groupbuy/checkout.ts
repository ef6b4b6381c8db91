/*
 * Reads a group purchase into a checkout of one line at the promotion's price, provided that the
 * customer takes enough units. The offer and size are settled first, as the later checks need
 * them.
 */
import { groupbuyOrder } from '../../../src/features/promotions/groupbuy/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineOf, offerWith } from '../../catalogue/offers/offer.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { groupbuys } from './offers.ts'

export const groupbuyCheckout = checkoutKind({
  endpoints: groupbuyOrder,
  allows: ['coupons', 'invoice', 'form'],
  read({ groupbuy_id, sku_id, num: text }, viewer) {
    const offer = offerWith(groupbuys, groupbuy_id)
    // An unknown offer and a size outside the offer both leave `line` undefined and share one
    // refusal.
    const line = offer && lineOf(offer, sku_id)
    if (!line) throw new Refusal('活动已结束')
    checkGoods(line.sku, viewer)
    const { buy_num, goods } = offer
    const num = readNum(text)
    // `buy_num` is the least to buy, and exactly that many will do: with 5, a quantity of 4 is
    // refused.
    if (num < buy_num) throw new Refusal(`该商品${buy_num}${goods.unit}起享团购价`)
    return {
      lines: [promotedLine(line.sku, line.price, num, { source: line })],
      promotion: { type: 'groupbuy', name: '团购' },
      terms: { groupbuy_info: { buy_num, groupbuy_price: formatCents(line.price) } },
    }
  },
})
