import { presaleCheckout } from './checkout.ts'
import { presalePage } from '../../../src/features/promotions/presale/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { ok, on } from '../../protocol.ts'
import { named, offerPage } from '../lists.ts'
import { lineFor } from '../offers.ts'
import { presales, worthOf } from './offers.ts'
import { presaleDetailRoutes } from './detail.ts'
import { presaleOrderRoutes } from './orderRoutes.ts'

export const presaleRoutes = [
  ...presaleDetailRoutes,
  ...presaleOrderRoutes,

  on(presalePage, ({ fields }) =>
    ok(
      offerPage(presales, fields, fields.goods_id_arr, (offer) => ({
        ...named(offer),
        presale_id: offer.id,
        member_price: formatCents(Math.round(lineFor(offer).sku.price * 0.9)),
        presale_deposit: formatCents(lineFor(offer).price),
        presale_price: formatCents(worthOf(offer, lineFor(offer))),
      })),
    ),
  ),
  ...routesFor(presaleCheckout),
]
