import { endpoint, pageOf, typed } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { promotionInfo } from '../../goods/detailContract.ts'
import { detailOf, goodsFields, groupOrder, noPromotionGoods } from '../contract.ts'
import { groupLists, noGroupGoods, type GroupGoods } from '../groups/contract.ts'

/** Groups in which some get the goods, and the others their money back with a reward. */
export type PinfanGoods = typeof noPinfanGoods
export const noPinfanGoods = {
  ...noPromotionGoods,
  /** The id of the group rebate. */
  pintuan_id: 0,
  pintuan_price: '',
  pintuan_num: 0,
  order_num: 0,
  /** How many of a group get the goods. */
  chengtuan_num: 0,
  /** 1: the goods can also be bought alone, at `price`. */
  is_single_buy: 0,
  /** 1 or 2 money, 3 coupons, 4 points. */
  reward_type: 0,
  reward_type_num: '',
}
export const pinfanPage = endpoint('/pinfan/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPinfanGoods),
})

export const pinfanOrder = {
  ...orderEndpoints('/pinfan/api/ordercreate', groupOrder),
  verify: orderCheck('/pinfan/api/ordercreate/verifyareaorstock'),
}

/** In a full group lots are drawn: `chengtuan_num` of its members get the goods. */
export type PinfanDetail = GroupGoods & typeof noPinfanDetail
const noPinfanDetail = {
  ...noGroupGoods,
  pinfan_id: 0,
  chengtuan_num: 0,
  reward_type: 0,
  reward_type_num: '',
}
/** `pintuan_id` is the id of the group rebate. */
export const pinfanDetail = detailOf(
  '/pinfan/api/goods/detail',
  noPinfanDetail,
  typed<{ pintuan_id: number | string }>(),
)
export const pinfanGroups = groupLists('/pinfan/api/pinfangroup/lists')
export const pinfanInfo = promotionInfo(
  '/pinfan/api/goods/info',
  noPinfanDetail,
  typed<{ pintuan_id: number; sku_id: number }>(),
)
