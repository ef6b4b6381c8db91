import { typed } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'

/** Any `num` goods of a set for one price. */
export const baleOrder = {
  ...orderEndpoints('/bale/api/ordercreate', {
    /** `sku_list_json` is the JSON of what was chosen. */
    seed: typed<{ bale_id: number; sku_list_json: string }>(),
    terms: { bale_info: { price: '0.00', num: 0 } },
  }),
  verify: orderCheck('/bale/api/ordercreate/verifyarea'),
}
