import { optional } from '../../platform/json.ts'
import { endpoint, pageOf, typed, type PageFields } from '../../services/endpoint.ts'
import { noGoods } from '../goods/contract.ts'

/** What the goods of every promotion have. */
export type PromotionGoods = typeof noPromotionGoods
export const noPromotionGoods = {
  goods_name: '',
  /** Paths, separated by commas. */
  goods_image: '',
  price: '',
  /** 1 new, 2 selected, 3 recommended. */
  recommend_way: 0,
}

/** The ids of chosen goods are joined by ",", with `page_size` 0. */
export const goodsFields = typed<PageFields & { goods_id_arr?: string }>()

/** The list of a promotion's goods that are bought like ordinary ones. */
export const goodsInPromotion = (path: string) =>
  endpoint(path, {
    fields: typed<PageFields & { keyword?: string }>(),
    data: pageOf(noGoods),
    unsure: ['sku_name', 'recommend_way'],
  })

/** How a place in a group is ordered: in the group `group_id`, or in a new one with 0. */
export const groupOrder = {
  seed: typed<{ pintuan_goods_id: number; group_id: number; num: number }>(),
  terms: { pintuan_info: { pintuan_name: '' } },
}

/** The endpoint of a promotion's own goods screen. */
export const detailOf = <Fields extends object, Sku extends object>(
  path: string,
  sku: Sku,
  fields: Fields | undefined,
) => endpoint(path, { fields, data: optional({ goods_sku_detail: optional(sku) }) })
