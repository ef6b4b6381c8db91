/*
 * Describes to the common checkout how a presale is bought. It finds the offer and the chosen
 * size, checks the customer's right and limit, and returns the lines at their full price with the
 * deposit beside them. When the customer confirms, create hands the purchase to book, which reads
 * the deposit's amounts from the basket and stores a booking instead of an order.
 */
import { presaleOrder } from '../../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineOf, offerWith } from '../../catalogue/offers/offer.ts'
import { presales, worthOf } from '../../catalogue/offers/presales.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { checkRight } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { memberPriceOf } from './memberPrice.ts'
import { book } from './orders.ts'

const deposit_agreement =
  '预售商品以定金锁定货源。定金支付后不予退还；请在约定时间内支付尾款，逾期未付视为放弃，商品由商家另行处理。'

export const presaleCheckout = checkoutKind({
  endpoints: presaleOrder,
  allows: ['coupons', 'invoice', 'form'],
  proposesAddress: true,
  read({ presale_id, sku_id, num: text }, viewer) {
    const offer = offerWith(presales, presale_id)
    const line = offer && lineOf(offer, sku_id)
    if (!line) throw new Refusal('活动已结束')
    checkRight(line.sku, viewer)
    const num = readNum(text)
    const { presale_num, goods, is_deposit_back } = offer
    // The limit covers all that the customer has bought of these goods: with a presale_num of 5
    // and 3 already bought, asking for 3 is refused because 2 are left.
    const left = presale_num - viewer.shop.stock.purchased(goods, viewer.member?.member_id)
    if (num > left) throw new Refusal(`该商品每人限购${presale_num}${goods.unit}`)
    // The line's price is the deposit for one unit, while worth is how much of the full price it
    // covers. Both grow with the number.
    const deposit = { amount: line.price * num, worth: worthOf(offer, line) * num }
    const price = memberPriceOf(line, viewer) ?? line.sku.price
    return {
      lines: [promotedLine(line.sku, price, num, { source: line })],
      promotion: { type: 'presale', name: '预售' },
      deposit,
      create: (purchase) => book(purchase, offer),
      terms: {
        promotion_presale_info: { is_deposit_back },
        presale_info: { presale_deposit: formatCents(line.price), deposit_agreement },
        presale_deposit_money: formatCents(deposit.amount),
        presale_money: formatCents(deposit.worth),
      },
    }
  },
})
