import { typed } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'

/** A package of goods at a price of its own. */
export const bundlingOrder = orderEndpoints('/bundling/api/ordercreate', {
  seed: typed<{ bl_id: number; num: number }>(),
  /** `goods_money` is what the goods cost without the package. The shop spells the name like this. */
  terms: { bunding_info: { bl_name: '', goods_money: '0', bl_price: '0' } },
})
