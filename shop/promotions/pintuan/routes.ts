import { pintuanCheckout } from './checkout.ts'
import { pintuanPage } from '../../../src/features/promotions/pintuan/contract.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { ok, on } from '../../protocol.ts'
import { lineFor } from '../../catalogue/offers/offer.ts'
import { usualPrice } from '../groups/record.ts'
import { groupRoutes } from '../groups/routes.ts'
import { controlled, offerPage } from '../lists.ts'
import { pintuans } from './offers.ts'
import { pintuanDetailRoutes } from './detail.ts'

export const pintuanRoutes = [
  ...pintuanDetailRoutes,

  on(pintuanPage, (call) => {
    const viewer = viewerOf(call)
    return ok(
      offerPage(pintuans, call.fields, call.fields.goods_id_arr, (offer) => {
        const { goods, price } = controlled(offer, viewer)
        const { id, pintuan_num, sold } = offer
        const alone = goods.price && usualPrice(offer, lineFor(offer).sku, viewer)
        return { ...goods, price: alone, pintuan_id: id, pintuan_price: price, pintuan_num, order_num: sold }
      }),
    )
  }),
  ...routesFor(pintuanCheckout),
  ...groupRoutes('pintuan'),
]
