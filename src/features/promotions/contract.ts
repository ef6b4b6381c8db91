import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noSaleControl } from '../goods/contract.ts'

/** What the goods of every promotion have. */
export type PromotionGoods = typeof noPromotionGoods
const noPromotionGoods = {
  goods_name: '',
  /** Paths, separated by commas. */
  goods_image: '',
  price: '',
}

/** The ids of chosen goods are joined by ",", with `page_size` 0. */
const goodsFields = typed<PageFields & { goods_id_arr?: string }>()

/** Groups of a set size buy at the group price. */
export type PintuanGoods = typeof noPintuanGoods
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

/** Large quantities at the group-buy price. */
export type GroupbuyGoods = typeof noGroupbuyGoods
const noGroupbuyGoods = {
  ...noPromotionGoods,
  sale_control: noSaleControl,
  groupbuy_id: 0,
  groupbuy_price: '',
  sell_num: 0,
}
export const groupbuyPage = endpoint('/groupbuy/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noGroupbuyGoods),
})

/** Groups in which some get the goods, and the others their money back with a reward. */
export type PinfanGoods = typeof noPinfanGoods
export const noPinfanGoods = {
  ...noPromotionGoods,
  /** The id of the group rebate. */
  pintuan_id: 0,
  pintuan_price: '',
  pintuan_num: 0,
  order_num: 0,
  /** 1 or 2 money, 3 coupons, 4 points. */
  reward_type: 0,
  reward_type_num: '',
}
export const pinfanPage = endpoint('/pinfan/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPinfanGoods),
})

/** Friends cut the price, down to `floor_price`. */
export type BargainGoods = typeof noBargainGoods
const noBargainGoods = { ...noPromotionGoods, bargain_id: 0, floor_price: '', sale_num: 0 }
export const bargainPage = endpoint('/bargain/api/goods/page', {
  fields: typed<PageFields & { id_arr?: string }>(),
  data: pageOf(noBargainGoods),
})

/** A deposit now, the rest later. */
export type PresaleGoods = typeof noPresaleGoods
export const noPresaleGoods = { ...noPromotionGoods, presale_id: 0, member_price: '' }
export const presalePage = endpoint('/presale/api/goods/page', {
  fields: goodsFields,
  data: pageOf(noPresaleGoods),
})
