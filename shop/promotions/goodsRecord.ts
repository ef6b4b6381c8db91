import type { GoodsRecord } from '../../src/features/goods/detailContract.ts'
import { formatCents } from '../../src/services/money.ts'
import {
  goodsStockOf,
  lineFor,
  lineOf,
  offerWith,
  periodOf,
  stockOf,
  type Offer,
  type OfferLine,
} from '../catalogue/offers/offer.ts'
import { detailOf } from '../goods/detail.ts'
import { attributeRows } from '../goods/texts.ts'
import { viewerOf, type Viewer } from '../goods/viewer.ts'
import type { Call, Sent } from '../protocol.ts'

/** A goods item without its other promotions, as their prices and limits don't apply here. Everybody sees the price. */
export const plainRecord = ({ sku }: Pick<OfferLine, 'sku'>, viewer: Viewer): Sent<GoodsRecord> => ({
  ...detailOf(sku, viewer),
  goods_attr_format: attributeRows(sku).map(({ name, value }, index) => ({
    attr_id: String(index),
    attr_name: name,
    attr_value_id: String(index),
    attr_value_name: value,
  })),
  price: formatCents(sku.price),
  promotion_type: '0',
  promotion_label: '',
  promotion_info: undefined,
  end_time: 0,
  goods_min: undefined,
  goods_limit: 0,
  is_member_discount: undefined,
  wholesale_goods_id: undefined,
  is_getfree: false,
  get_free_goods: undefined,
  bundle_goods: undefined,
  is_commodity: undefined,
  is_limit: 0,
  max_buy: 0,
  min_buy: 0,
  purchased_num: 0,
})

/** What the screens of all promotions show of a goods item, in the requested size. */
export function promotionRecord(offer: Offer, viewer: Viewer, sku_id?: string) {
  const line = lineFor(offer, sku_id)
  const record = {
    ...plainRecord(line, viewer),
    id: line.id,
    stock: stockOf(line, viewer.shop),
    goods_stock: goodsStockOf(offer, viewer.shop),
    sale_num: offer.sold,
    end_time: periodOf(offer, viewer.now).end,
  }
  return { line, record }
}

type Asked<Id extends string> = Pick<Call, 'shop' | 'visitor'> & {
  fields: Readonly<Partial<Record<Id | 'sku_id', string>>>
}

/** The answers for the screen of a promotion's goods: `detail` when it opens, `info` when the user chooses a different size. */
export function goodsAnswers<Each extends Offer, Id extends string, Sku>(
  offers: readonly Each[],
  idField: Id,
  recordFor: (offer: Each, viewer: Viewer, sku_id?: string) => Sku,
) {
  return {
    detail(call: Asked<Id>) {
      const offer = offerWith(offers, call.fields[idField])
      return {
        data: { goods_sku_detail: offer && recordFor(offer, viewerOf(call), call.fields.sku_id) },
      }
    },
    info(call: Asked<Id>) {
      const { sku_id, [idField]: id } = call.fields
      const offer = offerWith(offers, id)
      return { data: offer && lineOf(offer, sku_id) && recordFor(offer, viewerOf(call), sku_id) }
    },
  }
}
