import { catalogue, mainSku, type Goods } from '../catalogue/catalogue.ts'
import { couponTypes, covers } from '../catalogue/offers/couponTypes.ts'
import { specialOf } from '../catalogue/offers/specials.ts'
import { tradeUpOf } from '../catalogue/offers/tradeUps.ts'
import { wholesaleOf } from '../catalogue/offers/wholesale.ts'
import { pageOf } from '../protocol.ts'
import { currentPrice } from './pricing.ts'
import { recordOf } from './records.ts'
import { search, type Candidate, type Wanted } from './search.ts'
import { rightTo, termsOf, type Viewer } from './viewer.ts'

export const onSale = catalogue.filter(({ discontinued }) => !discontinued)

/** The goods for which a type of coupon can be used. Without a type, all goods; for an unknown type, none. */
export function goodsFor(coupon_type_id = '') {
  if (!Number(coupon_type_id)) return onSale
  const coupon = couponTypes.find((type) => type.coupon_type_id === Number(coupon_type_id))
  return coupon ? onSale.filter((goods) => covers(coupon, goods)) : []
}

/** The goods that fit, for this viewer's rights and prices. */
export const find = (wanted: Wanted, viewer: Viewer, goods = onSale) =>
  search(
    goods.map((each) => candidateOf(each, viewer)),
    wanted,
  )

function candidateOf(goods: Goods, viewer: Viewer): Candidate {
  const sku = mainSku(goods)
  return {
    goods,
    price: rightTo(goods, viewer).view_price ? currentPrice(termsOf(sku, viewer)) : undefined,
    stock: viewer.shop.stock.of(sku),
    promotions: [
      specialOf(goods, viewer.now)?.kind ?? '',
      wholesaleOf(goods) ? 'wholesale' : '',
      tradeUpOf(goods) ? 'getfree' : '',
    ],
  }
}

/** A page of goods, each in its first size. */
export function recordPage(
  found: readonly { goods: Goods }[],
  fields: { page?: string; page_size?: string },
  viewer: Viewer,
) {
  const { list, ...counts } = pageOf(found, fields)
  return { ...counts, list: list.map(({ goods }) => recordOf(mainSku(goods), viewer)) }
}
