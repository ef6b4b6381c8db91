/*
 * Gathers the routes of the group rebate: its details, the page of offers, the checkout and the
 * customer's groups. In a row of the page, `price` must follow `named(offer)`, since it replaces
 * the catalogue price by what this customer pays without a group. `goods_id_arr` holds ids
 * separated by commas, and without any the page covers all rebates.
 */
import { pinfanPage } from '../../../src/features/promotions/pinfan/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineFor } from '../../catalogue/offers/offer.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { usualPrice } from '../groups/record.ts'
import { groupRoutes } from '../groups/routes.ts'
import { named, offerPage } from '../lists.ts'
import { pinfanCheckout } from './checkout.ts'
import { pinfanDetailRoutes } from './detail.ts'
import { pinfans, rewardOf } from './offers.ts'

export const pinfanRoutes = [
  ...pinfanDetailRoutes,

  on(pinfanPage, (call) =>
    ok(
      offerPage(pinfans, call.fields, call.fields.goods_id_arr, (offer) => ({
        ...named(offer),
        price: usualPrice(offer, lineFor(offer).sku, viewerOf(call)),
        pintuan_id: offer.id,
        pintuan_price: formatCents(lineFor(offer).price),
        pintuan_num: offer.pintuan_num,
        order_num: offer.sold,
        chengtuan_num: offer.chengtuan_num,
        is_single_buy: offer.is_single_buy,
        ...rewardOf(offer),
      })),
    ),
  ),
  ...routesFor(pinfanCheckout),
  ...groupRoutes('pinfan'),
]
