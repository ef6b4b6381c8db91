/*
 * Answers the list of things to get for points. The query is matched against the fixed
 * pointOffers, the matches are sorted and cut into a page, and just the offers on that page become
 * records. What is left is asked of shop.stock during the call, because the stock in pointOffers
 * is the one at the shop's start.
 */
import { pointGoodsPage, type PointGoods } from '../../../src/features/promotions/point/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { valueOf } from '../../catalogue/offers/couponTypes.ts'
import { ok, on, pageOf, type Call, type Sent } from '../../protocol.ts'
import { imageOf, offerTypes } from './exchanges.ts'
import { pointOffers, type PointOffer } from './offers.ts'

function contentOf(offer: PointOffer): Sent<PointGoods> {
  if (offer.kind === 'redPacket') return { balance: formatCents(offer.balance) }
  if (offer.kind === 'goods') return {}
  const { type: coupon_type, money, discount, at_least } = valueOf(offer.coupon)
  return { coupon_type, money, discount, at_least, goods_type: offer.coupon.only ? 2 : 1 }
}

type Fields = Call<NonNullable<(typeof pointGoodsPage)['fields']>>['fields']

/**
 * An absent or zero category_id or max_point sets no limit. Once a category is given, coupons and
 * red packets drop out, since just goods have categories.
 */
const matches = (offer: PointOffer, { type, keyword = '', category_id, min_point, max_point }: Fields) =>
  String(offerTypes[offer.kind]) === type &&
  offer.name.includes(keyword) &&
  (!Number(category_id) ||
    (offer.kind === 'goods' && offer.sku.goods.categories.some(({ id }) => id === Number(category_id)))) &&
  offer.point >= Number(min_point ?? 0) &&
  offer.point <= (Number(max_point) || Infinity)

/** What customers can get for points. The offers were added in the order of their ids. */
export const pointGoodsRoute = on(pointGoodsPage, ({ fields, shop }) => {
  const valueFor = { point: ({ point }: PointOffer) => point, create_time: ({ id }: PointOffer) => id }
  const value =
    fields.order === 'point' || fields.order === 'create_time' ? valueFor[fields.order] : undefined
  // The filter makes a new array, so sorting and reversing in place leave the shared pointOffers
  // in the order of ids.
  const found = pointOffers.filter((offer) => matches(offer, fields))
  if (value) found.sort((one, other) => value(one) - value(other))
  // Without a known order, desc has no effect and the offers stay in the order of their ids.
  if (value && fields.sort === 'desc') found.reverse()
  const { list, ...counts } = pageOf(found, fields)
  return ok({
    ...counts,
    list: list.map((offer) => {
      // Coupons start with a stock of Infinity, which JSON can't express, so -1 is sent for
      // unlimited.
      const left = shop.stock.of(offer)
      return {
        ...contentOf(offer),
        id: offer.id,
        name: offer.name,
        point: offer.point,
        image: imageOf(offer),
        price: formatCents(offer.price),
        pay_type: offer.price ? 1 : 0,
        stock: left === Infinity ? -1 : left,
      }
    }),
  })
})
