import { bargainPage } from '../../src/features/promotions/bargain/contract.ts'
import { groupbuyPage } from '../../src/features/promotions/groupbuy/contract.ts'
import { pinfanPage } from '../../src/features/promotions/pinfan/contract.ts'
import { pintuanPage } from '../../src/features/promotions/pintuan/contract.ts'
import { presalePage } from '../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../src/services/money.ts'
import { descriptionOf } from '../goods/description.ts'
import { yuanFor } from '../goods/offers.ts'
import { rightTo, viewerOf, type Viewer } from '../goods/viewer.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { bundlingRoute } from './bundlings.ts'
import { fullReductionRoute } from './fullReductions.ts'
import { goodsPageRoutes } from './goodsPages.ts'
import { topicRoutes } from './topics.ts'
import {
  bargains,
  groupbuys,
  pinfans,
  pintuans,
  presales,
  type CampaignOffer,
} from '../catalogue/offers/campaigns.ts'

interface PageFields {
  page?: string
  page_size?: string
}

/** A page of a promotion's goods, or the ones asked for by the id of the goods or of the promotion. */
function pageFor<Row>(
  offers: CampaignOffer[],
  fields: PageFields,
  chosen = '',
  rowOf: (offer: CampaignOffer) => Row,
) {
  const ids = chosen.split(',').filter(Boolean).map(Number)
  const asked = offers.filter(({ id, sku }) => ids.includes(id) || ids.includes(sku.goods.goods_id))
  const { list, ...counts } = pageOf(ids.length ? asked : offers, fields)
  return { ...counts, list: list.map(rowOf) }
}

const named = ({ sku }: CampaignOffer) => {
  const { sku_name, goods_image } = descriptionOf(sku)
  return { goods_name: sku_name, goods_image, price: formatCents(sku.price) }
}

/** Here only those see prices who may see them in the catalogue. */
function controlled(offer: CampaignOffer, viewer: Viewer) {
  const sale_control = rightTo(offer.sku.goods, viewer)
  const yuan = yuanFor(Boolean(sale_control.view_price))
  return { goods: { ...named(offer), price: yuan(offer.sku.price), sale_control }, price: yuan(offer.price) }
}

export const promotionRoutes = [
  on(groupbuyPage, (call) => {
    const viewer = viewerOf(call)
    return ok(
      pageFor(groupbuys, call.fields, call.fields.goods_id_arr, (offer) => {
        const { goods, price } = controlled(offer, viewer)
        return { ...goods, groupbuy_id: offer.id, groupbuy_price: price, sell_num: offer.sold }
      }),
    )
  }),

  on(pintuanPage, (call) => {
    const viewer = viewerOf(call)
    return ok(
      pageFor(pintuans, call.fields, call.fields.goods_id_arr, (offer) => {
        const { goods, price } = controlled(offer, viewer)
        return { ...goods, pintuan_id: offer.id, pintuan_price: price, pintuan_num: 3, order_num: offer.sold }
      }),
    )
  }),

  on(pinfanPage, ({ fields }) =>
    ok(
      pageFor(pinfans, fields, fields.goods_id_arr, (offer) => ({
        ...named(offer),
        pintuan_id: offer.id,
        pintuan_price: formatCents(offer.price),
        pintuan_num: 5,
        order_num: offer.sold,
        reward_type: 2,
        reward_type_num: '2.00',
      })),
    ),
  ),

  on(bargainPage, ({ fields }) =>
    ok(
      pageFor(bargains, fields, fields.id_arr, (offer) => ({
        ...named(offer),
        bargain_id: offer.id,
        floor_price: formatCents(offer.price),
        sale_num: offer.sold,
      })),
    ),
  ),

  on(presalePage, ({ fields }) =>
    ok(
      pageFor(presales, fields, fields.goods_id_arr, (offer) => ({
        ...named(offer),
        presale_id: offer.sku.goods.goods_id,
        member_price: formatCents(Math.round(offer.sku.price * 0.9)),
      })),
    ),
  ),

  bundlingRoute,
  fullReductionRoute,
  ...goodsPageRoutes,
  ...topicRoutes,
]
