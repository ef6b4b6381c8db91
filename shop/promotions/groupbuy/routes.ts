/*
 * Lists the group purchases and gathers this promotion's detail and checkout routes into one
 * array. The rows are built per viewer, with the goods and price taken from `controlled`.
 */
import { groupbuyPage } from '../../../src/features/promotions/groupbuy/contract.ts'
import { goodsStockOf, lineFor } from '../../catalogue/offers/offer.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { attributesOf } from '../../goods/description.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { controlled, offerPage } from '../lists.ts'
import { groupbuyCheckout } from './checkout.ts'
import { groupbuyDetailRoutes } from './detail.ts'
import { groupbuys } from './offers.ts'

export const groupbuyRoutes = [
  ...groupbuyDetailRoutes,

  on(groupbuyPage, (call) => {
    const viewer = viewerOf(call)
    return ok(
      offerPage(groupbuys, call.fields, call.fields.goods_id_arr, (offer) => {
        const { goods, price } = controlled(offer, viewer)
        // `goods_stock` counts for the whole offer, whereas `attr` describes only the size that
        // `lineFor` picks when no id is given. The fields after the spread win over those of the
        // same name in `goods`.
        return {
          ...goods,
          groupbuy_id: offer.id,
          groupbuy_price: price,
          sell_num: offer.sold,
          goods_stock: goodsStockOf(offer, call.shop),
          attr: attributesOf(lineFor(offer).sku),
        }
      }),
    )
  }),
  ...routesFor(groupbuyCheckout),
]
