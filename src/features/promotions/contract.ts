import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noGoods, noSaleControl } from '../goods/contract.ts'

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

/** A flash sale at a time of the day, in seconds after midnight. */
export type SeckillSlot = typeof noSeckillSlot
const noSeckillSlot = { id: 0, seckill_start_time: 0, seckill_end_time: 0 }
export const seckillSlots = endpoint('/seckill/api/seckill/lists', {
  data: { list: optional([noSeckillSlot]) },
})
export const seckillPage = endpoint('/seckill/api/seckillgoods/page', {
  fields: typed<PageFields & { seckill_time_id?: number }>(),
  data: pageOf(noGoods),
})

export const discountPage = endpoint('/discount/api/Discount/page', {
  fields: typed<PageFields>(),
  data: pageOf(noGoods),
})

/** Goods with others in trade-up. */
export const getfreePage = endpoint('/getfree/api/getfree/page', {
  fields: typed<PageFields>(),
  data: pageOf(noGoods),
})

/** Prices that fall with the quantity. */
export type WholesaleGoods = typeof noWholesaleGoods
const noWholesaleGoods = { ...noGoods, min_num: 0, sale_num: 0 }
export const wholesalePage = endpoint('/wholesale/api/goods/page', {
  fields: typed<PageFields & { site_id: number | string }>(),
  data: pageOf(noWholesaleGoods),
})

/** A campaign on a subject, with goods of its own. */
export type Topic = typeof noTopic
export const noTopic = {
  topic_id: 0,
  topic_name: '',
  /** Paths, separated by commas. */
  topic_adv: '',
  /** In seconds. */
  start_time: 0,
  end_time: 0,
  /** 1 new, 2 selected, 3 recommended. */
  recommend_way: 0,
  attr: { attr_country_code: '' },
  is_getfree: false,
  /** 1: a discount for a limited time. */
  promotion_type: 0,
  is_free_shipping: 0,
  discount_price: '',
  member_price: '',
}
export const topicPage = endpoint('/topic/api/topic/page', {
  fields: typed<
    PageFields & { category_id?: number | string; category_level?: number; goods_id_arr?: string }
  >(),
  data: pageOf(noTopic),
})
