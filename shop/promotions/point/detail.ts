/*
 * Describes a points offer for its screen, whether it is goods, a coupon or a red packet.
 * `recordOf` combines the fields common to all offers with those of the kind from `contentOf`,
 * where `type` tells the app which fields to expect. Both requests use it, but only the info
 * request can name a size.
 */
import { pointInfo, pointDetail } from '../../../src/features/promotions/point/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { endOf, valueOf } from '../../catalogue/offers/couponTypes.ts'
import { saleControlFor } from '../../goods/salesControl.ts'
import { viewerOf, type Viewer } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { plainRecord } from '../goodsRecord.ts'
import { pointOfferWith, sizeOf, type PointOffer } from './offers.ts'

/** The fields that describe the goods, the coupon or the red packet. */
function contentOf(offer: PointOffer, viewer: Viewer, sku_id?: string) {
  if (offer.kind === 'goods') {
    const record = plainRecord({ sku: sizeOf(offer, sku_id) }, viewer)
    const { view_price, not_buy_msg } = saleControlFor(
      viewer.shop.qualifications,
      viewer.member,
      offer.sku.goods,
    )
    // `sale_control` comes after the spread so that this short form, with just two fields,
    // replaces any that the plain record brings.
    return { ...record, sale_control: { view_price, not_buy_msg }, type: 1 }
  }
  if (offer.kind === 'redPacket') return { type: 3, balance: formatCents(offer.balance) }
  // Goods and red packets have returned by now, so the offer must be a coupon.
  const { type, at_least, money, discount, discount_limit } = valueOf(offer.coupon)
  // A coupon without a minimum spend is sent as `random` whatever its own type: an `at_least` of
  // 0.00 becomes the number 0, which counts as false, while 50.00 keeps the type. `validity_type`
  // is 1 if the coupon has a term of its own, and then `fixed_term` carries it.
  return {
    type: 2,
    coupon_type: Number(at_least) ? type : 'random',
    at_least,
    money,
    discount,
    discount_limit,
    validity_type: offer.coupon.term ? 1 : 0,
    fixed_term: offer.coupon.term ?? 0,
    end_time: endOf(offer.coupon, viewer.now),
  }
}

const recordOf = (offer: PointOffer, viewer: Viewer, sku_id?: string) => {
  // Unlimited stock is `Infinity`, which JSON can't express and would turn into null, hence the -1
  // below.
  const left = viewer.shop.stock.of(offer)
  return {
    ...contentOf(offer, viewer, sku_id),
    id: offer.id,
    exchange_id: offer.id,
    name: offer.name,
    point: offer.point,
    exchange_price: formatCents(offer.price),
    pay_type: offer.price ? 1 : 0,
    // Everything but goods can be unlimited.
    stock: left === Infinity ? -1 : left,
  }
}

export const pointDetailRoutes = [
  on(pointDetail, (call) => {
    const offer = pointOfferWith(call.fields.id)
    // An unknown id isn't refused here: the answer is a success without a record.
    return ok(offer && recordOf(offer, viewerOf(call)))
  }),

  on(pointInfo, (call) => {
    const { exchange_id, sku_id } = call.fields
    const offer = pointOfferWith(exchange_id)
    return ok(offer && recordOf(offer, viewerOf(call), sku_id))
  }),
]
