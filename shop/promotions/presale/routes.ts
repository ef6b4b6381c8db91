/*
 * Gathers the routes of presales: the product details, the bookings, the checkout and the list of
 * offers defined here. The list shows each offer by the line that lineFor picks, before a size is
 * chosen.
 */
import { presalePage } from '../../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { lineFor } from '../../catalogue/offers/offer.ts'
import { presales, worthOf } from '../../catalogue/offers/presales.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { viewerOf } from '../../goods/viewer.ts'
import { ok, on } from '../../protocol.ts'
import { named, offerPage } from '../lists.ts'
import { presaleCheckout } from './checkout.ts'
import { presaleDetailRoutes } from './detail.ts'
import { memberPriceOf } from './memberPrice.ts'
import { presaleOrderRoutes } from './orderRoutes.ts'

/**
 * The price of an offer's line is its deposit, so the covered part comes from worthOf and the
 * member price from memberPriceOf, which depends on who is asking. A member price of 0 means that
 * the customer has none.
 */
export const presaleRoutes = [
  ...presaleDetailRoutes,
  ...presaleOrderRoutes,

  on(presalePage, (call) =>
    ok(
      offerPage(presales, call.fields, call.fields.goods_id_arr, (offer) => ({
        ...named(offer),
        presale_id: offer.id,
        member_price: formatCents(memberPriceOf(lineFor(offer), viewerOf(call)) ?? 0),
        presale_deposit: formatCents(lineFor(offer).price),
        presale_price: formatCents(worthOf(offer, lineFor(offer))),
      })),
    ),
  ),
  ...routesFor(presaleCheckout),
]
