import { endpoint, pageOf, typed, type NoFields, type PageFields } from '../../services/endpoint.ts'
import { noGoodsRow } from './contract.ts'

/** A category without its subcategories. */
export type CategoryLeaf = typeof noLeaf
const noLeaf = {
  category_id: 0,
  /** The same id again, under the name of the node's level. */
  category_id_1: 0,
  category_id_2: 0,
  category_id_3: 0,
  category_name: '',
  /** Shown instead of the name where there is little room. */
  short_name: '',
  image: '',
  image_adv: '',
  /** 1: shows its goods instead of its subcategories. */
  is_goods: 0,
}
/** A category of the second level. */
export type CategoryBranch = typeof noBranch
const noBranch = { ...noLeaf, child_list: [noLeaf] }

/** A category of the first of three levels. */
export type CategoryNode = typeof noCategory
const noCategory = { ...noLeaf, child_list: [noBranch] }

export const categoryTree = endpoint('/api/goodscategory/tree', {
  strict: true,
  fields: typed<{ level?: number; template?: number }>(),
  data: [noCategory],
})

/** The goods of a category and its subcategories. */
export const categoryGoods = endpoint('/api/goodssku/page', {
  strict: true,
  fields: typed<PageFields & { category_id: number; category_level?: number }>(),
  data: pageOf(noGoodsRow),
})

/** What a list of goods can be narrowed to. */
export const goodsChoices = endpoint('/api/Goodssku/tree', {
  fields: typed<NoFields>(),
  extra: {
    category: [{ category_id: 0, category_name: '' }],
    labels: [{ id: 0, label_name: '' }],
    brand: [{ brand_id: 0, brand_name: '' }],
  },
})
