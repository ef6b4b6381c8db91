import { anything, optional } from '../../../platform/json.ts'
import { endpoint, typed } from '../../../services/endpoint.ts'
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

export const baleDetail = endpoint('/bale/api/bale/detail', {
  strict: true,
  fields: typed<{ bale_id: number }>(),
  data: optional({
    /** 0 not begun, 1 running, 2 closed. */
    status: 0,
    /** The price of `num` goods. */
    price: '',
    num: 0,
    end_time: 0,
    /** The goods that take part: their ids joined by ",", or a list of them. */
    goods_ids: anything,
    /** The sizes that take part, joined by ",". */
    sku_ids: '',
    sku_image: '',
  }),
})
