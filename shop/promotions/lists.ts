import { formatCents } from '../../src/services/money.ts'
import { lineFor, type Offer } from '../catalogue/offers/offer.ts'
import { descriptionOf } from '../goods/description.ts'
import { yuanFor } from '../goods/offers.ts'
import { recommendationOf } from '../goods/records.ts'
import { rightTo, type Viewer } from '../goods/viewer.ts'
import { pageOf } from '../protocol.ts'

interface PageFields {
  page?: string
  page_size?: string
}

/** A page of a promotion's goods. `chosen` narrows it to these ids, which may be those of the goods or of the offers. */
export function offerPage<Each extends Offer, Row>(
  offers: readonly Each[],
  fields: PageFields,
  chosen = '',
  rowOf: (offer: Each) => Row,
) {
  const ids = chosen.split(',').filter(Boolean).map(Number)
  const asked = offers.filter(({ id, goods }) => ids.includes(id) || ids.includes(goods.goods_id))
  const { list, ...counts } = pageOf(ids.length ? asked : offers, fields)
  return { ...counts, list: list.map(rowOf) }
}

/** Names and shows the goods by their first size. */
export function named(offer: Offer) {
  const { sku } = lineFor(offer)
  const { sku_name, goods_image } = descriptionOf(sku)
  return {
    goods_name: sku_name,
    goods_image,
    price: formatCents(sku.price),
    recommend_way: recommendationOf(offer.goods),
  }
}

/** Only customers who may see prices in the catalogue see them here. */
export function controlled(offer: Offer, viewer: Viewer) {
  const { sku, price } = lineFor(offer)
  const sale_control = rightTo(offer.goods, viewer)
  const yuan = yuanFor(Boolean(sale_control.view_price))
  return { goods: { ...named(offer), price: yuan(sku.price), sale_control }, price: yuan(price) }
}
