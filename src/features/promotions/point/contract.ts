import { asSent, optional } from '../../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../../services/endpoint.ts'
import { orderEndpoints } from '../../checkout/contract.ts'
import { noMedicine } from '../../goods/contract.ts'
import { noGoodsRecord, promotionInfo } from '../../goods/detailContract.ts'

/** What points buy, alone or with money. */
const noExchangeInfo = {
  /** 1 goods, 2 a coupon, 3 a red packet. */
  type: 0,
  name: '',
  image: '',
  /** 1: `price` may be due besides the points. Both are for one piece. */
  pay_type: 0,
  point: 0,
  price: '0.00',
}

/** `id` is the `exchange_id` of the item. */
export const pointOrder = orderEndpoints('/pointexchange/api/ordercreate', {
  seed: typed<{ id: number; sku_id: number; num: number }>(),
  terms: {
    exchange_info: noExchangeInfo,
    goods_info: noMedicine,
    /** The points for all pieces. */
    point: 0,
  },
})

/** Goods, a coupon or a red packet that can be had for points. */
export type PointItem = typeof noPointItem
const noPointItem = {
  ...noGoodsRecord,
  id: 0,
  exchange_id: 0,
  /** 1 goods, 2 a coupon, 3 a red packet. As sent, like the one of `promotionInfo`. */
  type: asSent,
  /** Of a coupon or red packet. */
  name: '',
  image: '',
  point: 0,
  /** To be paid besides the points, where `pay_type` is above 0. */
  exchange_price: '',
  pay_type: 0,

  /** The money in a red packet. */
  balance: '',

  /** "random" is for any order, "reward" takes an amount off, "discount" leaves a rate to pay. */
  coupon_type: '',
  at_least: '',
  money: '',
  discount: '',
  discount_limit: '',
  /** 1: valid for `fixed_term` days; otherwise until `end_time`. */
  validity_type: 0,
  fixed_term: 0,
}
export const pointDetail = endpoint('/pointexchange/api/goods/detail', {
  fields: typed<{ id: number | string }>(),
  data: optional(noPointItem),
})

/** Something to exchange points for, as lists show it. */
export type PointGoods = typeof noPointGoods
const noPointGoods = {
  id: 0,
  name: '',
  /** Paths joined by ",". */
  image: '',
  point: 0,
  /** To be paid besides the points, where `pay_type` is above 0. */
  price: '',
  pay_type: 0,
  stock: 0,
  /** Of coupons: "reward" takes `money` off, "discount" leaves a rate to pay. */
  coupon_type: '',
  money: '',
  discount: '',
  at_least: '',
  /** 2: only for some goods. */
  goods_type: 0,
  /** The money in a red packet. */
  balance: '',
}

/** How the goods are searched, narrowed and sorted. */
interface PointGoodsFilter {
  keyword: string
  category_id: number | string
  min_point: string
  max_point: string
  is_free_shipping: number
  order: string
  sort: string
  /** From the screen's address. */
  coupon: number | string
}
export const pointGoodsPage = endpoint('/pointexchange/api/goods/page', {
  strict: true,
  fields: typed<PageFields & { type: number } & Partial<PointGoodsFilter>>(),
  data: pageOf(noPointGoods),
})
export const pointInfo = promotionInfo(
  '/pointexchange/api/goods/info',
  noPointItem,
  typed<{ exchange_id: number; sku_id: number }>(),
)
