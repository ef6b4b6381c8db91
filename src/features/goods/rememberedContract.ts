import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noMedicine, noSaleControl } from './contract.ts'

/** A goods item that a member follows or has looked at. */
export type RememberedGoods = typeof noRememberedGoods
const noRememberedGoods = {
  ...noMedicine,
  sku_id: 0,
  /** Paths joined by ",". */
  goods_image: '',
  discount_price: '',
  sale_control: optional(noSaleControl),
}

/** The list of a salesman's customer, or without `member_id` the member's own. */
export type RememberedFields = PageFields & { member_id?: string }

export const followedGoods = endpoint('/api/goodscollect/page', {
  fields: typed<RememberedFields>(),
  data: pageOf({ ...noRememberedGoods, goods_id: 0, sku_name: '' }),
})
export const unfollowGoods = endpoint('/api/goodscollect/delete', {
  strict: true,
  fields: typed<{ goods_id: number }>(),
})

export type ViewedGoods = typeof noViewedGoods
const noViewedGoods = {
  ...noRememberedGoods,
  id: 0,
  /** In seconds. */
  browse_time: 0,
  goods_name: '',
  member_price: '',
  /** 1: reduced. */
  promotion_type: '',
  /** 1 new, 2 choice, 3 recommended. */
  recommend_way: 0,
  sale_num: 0,
}

/** The newest first. */
export const viewedGoods = endpoint('/api/goodsbrowse/page', {
  fields: typed<RememberedFields>(),
  data: pageOf(noViewedGoods),
})
/** `id` has the ids of the entries, joined by ",". */
export const deleteFootprints = endpoint('/api/goodsbrowse/delete', {
  fields: typed<{ id: string }>(),
})
