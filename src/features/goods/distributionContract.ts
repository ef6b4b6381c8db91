import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import type { GoodsSearchFields } from './lists/goodsSearch.ts'

/** Goods that distributors earn a commission with. */
export type FenxiaoGoods = typeof noFenxiaoGoods
const noFenxiaoGoods = {
  goods_id: 0,
  sku_id: 0,
  sku_name: '',
  sku_image: '',
  /** Paths, separated by commas. */
  goods_image: '',
  discount_price: '',
  commission_money: '',
  /** The member follows the goods; `collect_id` is the id of that record. */
  is_collect: false,
  collect_id: 0,
}

export const fenxiaoGoodsPage = endpoint('/fenxiao/api/goods/page', {
  strict: true,
  fields: typed<PageFields & { goods_id_arr?: string } & Partial<GoodsSearchFields>>(),
  data: pageOf(noFenxiaoGoods),
})

export const followedFenxiaoGoods = endpoint('/fenxiao/api/goodscollect/page', {
  fields: typed<PageFields & { keyword: string }>(),
  data: pageOf(noFenxiaoGoods),
})

/** `data` is the new record's id. */
export const followFenxiaoGoods = endpoint('/fenxiao/api/goodscollect/add', {
  changes: true,
  fields: typed<{ goods_id: number; sku_id: number }>(),
  data: 0,
})
export const unfollowFenxiaoGoods = endpoint('/fenxiao/api/goodscollect/delete', {
  strict: true,
  changes: true,
  fields: typed<{ collect_id: number }>(),
})
