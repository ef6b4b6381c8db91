import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'
import { noGoods, noNamedGoods, noSaleControl } from '../goods/contract.ts'

/** A line of the cart. */
export type CartLine = typeof noCartLine
export const noCartLine = {
  ...noGoods,
  cart_id: 0,
  /** The seller of the goods. */
  site_id: 0,
  site_name: '',
  /** 1: the special price applies. */
  is_discount: 0,
  sku_spec_format: optional([{ spec_value_name: '' }]),
  /** 1: on sale. */
  goods_state: 1,
  /** Above 0: the customer has used the special price already. */
  is_member_discount: asSent,
  /** 0: takes no part in full reductions. */
  join_manjian: asSent,
  is_sale_control: optional(noSaleControl),
}

/** A combination package in the cart. */
export type CartBundle = typeof noCartBundle
const noCartBundle = {
  cart_id: 0,
  bl_id: 0,
  bl_name: '',
  bl_price: '',
  num: 0,
  /** How many packages are left, if the shop says so. */
  stock: asSent,
  /** The goods of one package. */
  bundlingGoods: [{ ...noNamedGoods, id: 0, sku_name: '', sku_image: '', num: 0, promotion_price: '' }],
}

/** Salesmen may ask for the cart of one of their customers. */
export const cartGoodsLists = endpoint('/api/cart/goodslists', {
  fields: typed<{ keywords: string; member_id?: number | string }>(),
  data: [noCartLine],
  unsure: ['recommend_way'],
  extra: { bundling: [noCartBundle] },
})

/** The sums that the shop calculates for some lines; the ids are joined by ",". */
export const cartCalculation = endpoint('/api/Cart/calculate', {
  fields: typed<{ cart_ids: string }>(),
  data: optional({ coupon_text: '', manjian_text: '', order: optional({ goods_money: '' }) }),
})
