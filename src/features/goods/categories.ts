import { endpoint, typed } from '../../services/endpoint.ts'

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
const noBranch = { ...noLeaf, child_list: [noLeaf] }

/** A category of the first of three levels. */
export type CategoryNode = typeof noCategory
export const noCategory = { ...noLeaf, child_list: [noBranch] }

export const categoryTree = endpoint('/api/goodscategory/tree', {
  fields: typed<{ level?: number; template?: number }>(),
  data: [noCategory],
})

/** What a list of goods can be narrowed to. */
export const goodsChoices = endpoint('/api/Goodssku/tree', {
  extra: {
    category: [{ category_id: 0, category_name: '' }],
    labels: [{ id: 0, label_name: '' }],
    brand: [{ brand_id: 0, brand_name: '' }],
  },
})
