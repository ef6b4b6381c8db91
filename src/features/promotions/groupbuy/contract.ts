/*
 * Declares what the group-buy exchanges with the shop: the list, the goods screen, another size of
 * the same goods, and the order. The `no…` records give both the TypeScript types and the data
 * shape passed to the endpoints, so a field added to one changes both together.
 */
import { endpoint, pageOf, typed } from '../../../services/endpoint.ts'
import { orderCheck, orderEndpoints } from '../../checkout/contract.ts'
import { noSaleControl } from '../../goods/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'
import { detailOf, goodsFields, noPromotionGoods } from '../contract.ts'

/** Large quantities at the group-buy price. */
export type GroupbuyGoods = typeof noGroupbuyGoods
const noGroupbuyGoods = {
  ...noPromotionGoods,
  sale_control: noSaleControl,
  groupbuy_id: 0,
  groupbuy_price: '',
  sell_num: 0,
  goods_stock: 0,
  attr: { attr_country_code: '', attr_factory: '' },
}
export const groupbuyPage = endpoint('/groupbuy/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noGroupbuyGoods),
})

/**
 * `verify` stands after the spread, so it is the one that counts whatever `orderEndpoints`
 * returns.
 */
export const groupbuyOrder = {
  ...orderEndpoints('/groupbuy/api/ordercreate', {
    seed: typed<{ groupbuy_id: number; sku_id: number; num: number }>(),
    /** The price applies from `buy_num` pieces on. */
    terms: { groupbuy_info: { buy_num: 0, groupbuy_price: '' } },
  }),
  verify: orderCheck('/groupbuy/api/ordercreate/verifyareaorstock'),
}

export type GroupbuyDetail = typeof noGroupbuyDetail
const noGroupbuyDetail = {
  ...noGoodsRecord,
  groupbuy_id: 0,
  groupbuy_price: '',
  /** The least quantity of an order. */
  buy_num: 0,
  /** The stock of all specifications together. */
  goods_stock: 0,
}
/**
 * The id may be a string, because the screen passes it on from its address, or an empty string if
 * there is none.
 */
export const groupbuyDetail = detailOf(
  '/groupbuy/api/goods/detail',
  noGroupbuyDetail,
  typed<{ groupbuy_id: number | string }>(),
)
/**
 * It shares the detail's record, so goods of another size have the same fields as those first
 * loaded.
 */
export const groupbuyInfo = promotionInfo(
  '/groupbuy/api/goods/info',
  noGroupbuyDetail,
  typed<{ groupbuy_id: number; sku_id: number }>(),
)
