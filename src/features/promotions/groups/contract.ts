import { optional } from '../../../platform/json.ts'
import { endpoint, typed } from '../../../services/endpoint.ts'
import { noGoodsRecord } from '../../goods/detailContract.ts'

/** A goods item that several customers buy together. */
export type GroupGoods = typeof noGroupGoods
export const noGroupGoods = {
  ...noGoodsRecord,
  /** By which this specification is ordered. */
  id: 0,
  pintuan_id: 0,
  /** The price when joining a group; `promotion_price` is the one for starting a group. */
  pintuan_price: '',
  /** How many make a group. */
  pintuan_num: 0,
  /** The most units in an order. */
  buy_num: 0,
  /** Units sold in groups. */
  order_num: 0,
  /** Of all specifications. */
  goods_stock: 0,
  /** 1: can also be bought alone, at the usual price. */
  is_single_buy: 0,
}

/** A group that still takes members. */
export type Group = typeof noGroup
const noGroup = {
  group_id: 0,
  /** Who has started it. */
  head_id: 0,
  headimg: '',
  nickname: '',
  pintuan_num: 0,
  pintuan_count: 0,
  /** In seconds. */
  end_time: 0,
}
export const groupLists = (path: string) =>
  endpoint(path, { fields: typed<{ goods_id: number }>(), data: optional([noGroup]) })
