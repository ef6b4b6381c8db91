/*
 * Gathers the routes of the group purchase: its details, the page of offers, the checkout and the
 * customer's groups. The rows of the page go through `controlled`, so what they show of prices
 * depends on the viewer.
 */
import { pintuanPage } from '../../../src/features/promotions/pintuan/contract.ts'
import { lineFor } from '../../catalogue/offers/offer.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { usualPrice } from '../groups/record.ts'
import { groupRoutes } from '../groups/routes.ts'
import { controlled, offerPage } from '../lists.ts'
import { pintuanCheckout } from './checkout.ts'
import { pintuanDetailRoutes } from './detail.ts'
import { pintuans } from './offers.ts'

export const pintuanRoutes = [
  ...pintuanDetailRoutes,

  on(pintuanPage, (call) => {
    const viewer = viewerOf(call)
    return ok(
      offerPage(pintuans, call.fields, call.fields.goods_id_arr, (offer) => {
        const { goods, price } = controlled(offer, viewer)
        const { id, pintuan_num, sold } = offer
        // If `controlled` has left the price empty, that empty value is kept. Calling `usualPrice`
        // regardless would show the price to a customer who may not see it.
        const alone = goods.price && usualPrice(offer, lineFor(offer).sku, viewer)
        return { ...goods, price: alone, pintuan_id: id, pintuan_price: price, pintuan_num, order_num: sold }
      }),
    )
  }),
  ...routesFor(pintuanCheckout),
  ...groupRoutes('pintuan'),
]
