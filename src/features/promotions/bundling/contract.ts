import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { noGoods, noSaleControl } from '../../goods/contract.ts'
import { noBundlingTerms } from '../../goods/detailContract.ts'

/** A package of goods at a price of its own. */
export const bundlingOrder = orderEndpoints('/bundling/api/ordercreate', {
  seed: typed<{ bl_id: number; num: number }>(),
  /** `goods_money` is what the goods cost without the package. The shop spells the name like this. */
  terms: { bunding_info: { bl_name: '', goods_money: '0', bl_price: '0' } },
})

/** In its goods, `num` is how many come in a package, and `promotion_price` what they cost there. */
export const bundlingDetail = endpoint('/bundling/api/bundling/detail', {
  needs: true,
  anyCode: true,
  fields: typed<{ bl_id: number }>(),
  data: optional({
    bl_name: '',
    bl_price: '',
    sale_control: optional(noSaleControl),
    bundling_goods: [noGoods],
  }),
})
export const bundlingPage = endpoint('/bundling/api/bundling/page', {
  strict: false,
  fields: typed<PageFields>(),
  data: pageOf({ ...noBundlingTerms, bundlingGoods: [noGoods] }),
})
