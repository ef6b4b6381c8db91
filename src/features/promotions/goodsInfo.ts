import { asSent, partOf } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noGoodsRecord } from '../goods/detailContract.ts'

/** What a goods item has in a promotion. Each promotion fills in its own fields. */
const noPromotionFields = {
  /** This SKU in a group purchase, group rebate, topic or bargain. */
  id: 0,
  is_discount: 0,

  /** Flash sale. */
  seckill_id: 0,

  /** Group purchase and group rebate. */
  pintuan_id: 0,
  pinfan_id: 0,
  /** The price when joining a group; `promotion_price` is the one for starting a group. */
  pintuan_price: '',

  /** The greatest quantity of a group purchase or group rebate, the least of a group-buy. */
  buy_num: 0,
  groupbuy_id: 0,
  groupbuy_price: '',

  bargain_id: 0,
  /** The lowest price that a bargain can reach. */
  floor_price: '',
  bargain_stock: 0,

  topic_id: 0,
  topic_price: '',

  /** The greatest quantity; 0 for no limit. */
  presale_num: 0,
  presale_stock: 0,
  presale_deposit: '',
  /** What the deposit counts for. */
  presale_price: '',

  /** Points exchange. */
  exchange_id: 0,
  /** 1 goods, 2 a coupon, 3 a red packet. */
  type: asSent,
  point: 0,
  exchange_price: '',
  /** Above 0: `exchange_price` is to be paid besides the points. */
  pay_type: 0,
  image: '',
  name: '',
}
export type PromotionFields = typeof noPromotionFields

/** Another specification. With `type` "again" the shop asks to load `sku_id` instead. */
const sku = partOf({ ...noGoodsRecord, ...noPromotionFields })
const nestedSku = partOf({ type: '', sku_id: 0, goods_sku_detail: sku })

export const seckillInfo = endpoint('/seckill/api/seckillgoods/info', {
  fields: typed<{ sku_id: number; seckill_id?: number }>(),
  data: nestedSku,
})
export const pintuanInfo = endpoint('/pintuan/api/goods/info', {
  fields: typed<{ sku_id: number; pintuan_id?: number }>(),
  data: sku,
})
export const pinfanInfo = endpoint('/pinfan/api/goods/info', {
  fields: typed<{ sku_id: number; pintuan_id?: number }>(),
  data: sku,
})
export const groupbuyInfo = endpoint('/groupbuy/api/goods/info', {
  fields: typed<{ sku_id: number; groupbuy_id?: number }>(),
  data: sku,
})
export const bargainInfo = endpoint('/bargain/api/goods/info', {
  fields: typed<{ sku_id: number; bargain_id?: number }>(),
  data: sku,
})
export const topicInfo = endpoint('/topic/api/topicgoods/info', {
  fields: typed<{ sku_id: number; topic_id?: number }>(),
  data: nestedSku,
})
export const presaleInfo = endpoint('/presale/api/goods/info', {
  fields: typed<{ sku_id: number; id?: number }>(),
  data: sku,
})
export const pointInfo = endpoint('/pointexchange/api/goods/info', {
  fields: typed<{ sku_id: number; exchange_id?: number }>(),
  data: sku,
})

/** Starts a bargain; `data` is its id. */
export const launchBargain = endpoint('/bargain/api/bargain/launch', {
  fields: typed<{ id: number }>(),
  data: 0,
})
