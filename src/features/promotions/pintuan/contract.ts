/*
 * Declares the endpoints of group purchases: the list of goods, the order, the details, the open
 * groups and the reload for a chosen SKU. Each pairs an address with a template of its answer, and
 * the types come from these templates.
 */
import { endpoint, pageOf, typed } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { noSaleControl } from '../../goods/contract.ts'
import { promotionInfo } from '../../goods/detailContract.ts'
import { detailOf, goodsFields, groupOrder, noPromotionGoods } from '../contract.ts'
import { groupLists, noGroupGoods } from '../groups/contract.ts'

/** Groups of a set size buy at the group price. */
export type PintuanGoods = typeof noPintuanGoods
/**
 * `PintuanGoods` is derived from these values, so changing a default from 0 to '' also changes the
 * field's type for the lists that use it.
 */
const noPintuanGoods = {
  ...noPromotionGoods,
  sale_control: noSaleControl,
  pintuan_id: 0,
  pintuan_price: '',
  /** People in a group, and items sold in groups. */
  pintuan_num: 0,
  order_num: 0,
}
export const pintuanPage = endpoint('/pintuan/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPintuanGoods),
})

export const pintuanOrder = {
  ...orderEndpoints('/pintuan/api/ordercreate', groupOrder),
  verify: orderCheck('/pintuan/api/ordercreate/verifyareaorstock'),
}

/**
 * The id may be a string here because the goods screen passes it on from its address.
 */
export const pintuanDetail = detailOf(
  '/pintuan/api/goods/detail',
  noGroupGoods,
  typed<{ pintuan_id: number | string }>(),
)
export const pintuanGroups = groupLists('/pintuan/api/pintuangroup/lists')
export const pintuanInfo = promotionInfo(
  '/pintuan/api/goods/info',
  noGroupGoods,
  typed<{ pintuan_id: number; sku_id: number }>(),
)
