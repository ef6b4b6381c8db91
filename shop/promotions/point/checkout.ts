/*
 * Turns a request to exchange points into a purchase for the shared checkout. `read` checks the
 * offer, the customer, the stock and the points, and describes what is bought, but takes nothing
 * itself. Stock and points are taken by `exchange`, which runs when the checkout calls `create`.
 */
import { pointOrder } from '../../../src/features/promotions/point/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { promotedLine } from '../../checkout/basket.ts'
import { checkoutKind, readNum } from '../../checkout/kind.ts'
import { attributesOf } from '../../goods/description.ts'
import { checkGoods } from '../../goods/purchase.ts'
import { Refusal } from '../../refusal.ts'
import { exchange, imageOf, offerTypes } from './exchanges.ts'
import { pointOfferWith, sizeOf } from './offers.ts'

export const pointCheckout = checkoutKind({
  endpoints: pointOrder,
  isFlat: true,
  allows: [],
  read({ id, sku_id, num: text }, viewer, member) {
    const { shop } = viewer
    const offer = pointOfferWith(id)
    if (!offer) throw new Refusal('兑换商品不存在')
    if (viewer.member !== member) throw new Refusal('积分只能由客户本人兑换')
    const num = readNum(text)
    const { kind, name, price } = offer
    // The offer's points are for one unit: 2 units at 300 points need 600 in the wallet, the same
    // amount that `exchange` books later.
    const point = offer.point * num
    // Only goods have a size. Without one, the purchase has no lines and the sale check for goods
    // is skipped.
    const sku = kind === 'goods' ? sizeOf(offer, sku_id) : undefined
    if (sku) checkGoods(sku, viewer)
    if (num > shop.stock.of(offer)) throw new Refusal('库存不足')
    if (point > shop.wallets.of(member).point) throw new Refusal('积分不足')
    return {
      lines: sku ? [promotedLine(sku, price, num, { source: offer })] : [],
      // With freight, nothing could be bought for points alone.
      shipsFree: !price,
      promotion: { type: 'pointexchange', name: '积分兑换' },
      create: (purchase) => exchange(purchase, offer, num),
      terms: {
        exchange_info: {
          name,
          type: offerTypes[kind],
          image: imageOf(offer),
          point: offer.point,
          pay_type: price ? 1 : 0,
          price: formatCents(price),
        },
        goods_info: sku ? { attr: attributesOf(sku) } : {},
        point,
        goods_num: num,
        num,
        // Coupons and red packets need neither an address nor the phone number that virtual goods ask for.
        ...(kind !== 'goods' && { is_virtual: 0 }),
      },
    }
  },
})
