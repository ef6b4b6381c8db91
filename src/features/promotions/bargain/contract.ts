import { optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { noGoodsRecord } from '../../goods/detailContract.ts'
import { detailOf, noPromotionGoods } from '../contract.ts'

/** Friends cut the price, down to `floor_price`. */
export type BargainGoods = typeof noBargainGoods
const noBargainGoods = { ...noPromotionGoods, bargain_id: 0, floor_price: '', sale_num: 0 }
export const bargainPage = endpoint('/bargain/api/goods/page', {
  fields: typed<PageFields & { id_arr?: string }>(),
  data: pageOf(noBargainGoods),
})

/** Buys at the price that a started bargain has reached. */
export const bargainOrder = {
  ...orderEndpoints('/bargain/api/ordercreate', { seed: typed<{ launch_id: number }>(), terms: {} }),
  verify: orderCheck('/bargain/api/ordercreate/verifyareaorstock'),
}

export type BargainDetail = typeof noBargainDetail
const noBargainDetail = {
  ...noGoodsRecord,
  /** By which a bargain for this specification is started. */
  id: 0,
  bargain_id: 0,
  floor_price: '',
  bargain_stock: 0,
  /** The customer's own bargain for this goods item, while it runs. */
  launch_info: optional({ launch_id: 0 }),
}
export const bargainDetail = detailOf(
  '/bargain/api/goods/detail',
  noBargainDetail,
  typed<{ bargain_id: number | string }>(),
)
