import { bargainCheckout } from './checkout.ts'
import { bargainPage } from '../../../src/features/promotions/bargain/contract.ts'
import { formatCents } from '../../../src/services/money.ts'
import { routesFor } from '../../checkout/routesFor.ts'
import { ok, on } from '../../protocol.ts'
import { named, offerPage } from '../lists.ts'
import { lineFor } from '../offers.ts'
import { bargains } from './offers.ts'
import { bargainDetailRoutes } from './detail.ts'

export const bargainRoutes = [
  ...bargainDetailRoutes,

  on(bargainPage, ({ fields }) =>
    ok(
      offerPage(bargains, fields, fields.id_arr, (offer) => ({
        ...named(offer),
        bargain_id: offer.id,
        floor_price: formatCents(lineFor(offer).price),
        sale_num: offer.sold,
      })),
    ),
  ),
  ...routesFor(bargainCheckout),
]
