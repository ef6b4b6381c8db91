import type { CategoryBranch, CategoryLeaf, CategoryNode } from '@/features/goods/categoryContract'
import { redirectTo } from '@/services/navigation'
import type { BlockSettings } from '../settings'

/** How a category layout presents the goods categories. */
export interface CategoryLayout {
  /**
   * "tiles" of the categories, "groups" of tiles below headings, "goods" page by page, or "shelves" with some goods of
   * each category.
   */
  shows: 'tiles' | 'groups' | 'goods' | 'shelves'
  /** The first-level categories are in a pane at the left, and only the chosen one's content is shown. */
  pane?: boolean
  /** Tiles have pictures, and headings lead to their goods. */
  pictures?: boolean
  /** The second-level categories can be chosen, too. */
  chooser?: boolean
  /** Categories marked `is_goods` show their goods instead of their subcategories. */
  ownGoods?: boolean
  /** The advert shows even when a category has no subcategories. */
  keepsAdvert?: boolean
}

/** By the depth of the tree and the template that the shop's staff have chosen for it. */
const layouts: Partial<Record<string, CategoryLayout>> = {
  '1.1': { shows: 'tiles' },
  '1.2': { shows: 'tiles', pictures: true },
  '1.3': { shows: 'goods', pane: true },
  '2.1': { shows: 'tiles', pane: true, ownGoods: true },
  '2.2': { shows: 'tiles', pane: true, ownGoods: true, pictures: true, keepsAdvert: true },
  '2.3': { shows: 'goods', pane: true, chooser: true },
  '3.1': { shows: 'groups', pane: true, ownGoods: true },
  '3.2': { shows: 'groups', pane: true, ownGoods: true, pictures: true },
  '3.3': { shows: 'shelves', pane: true, ownGoods: true, chooser: true },
}

/** Absent when there is no such layout. */
export const categoryLayout = ({ level, template }: BlockSettings['GoodsCategory']) =>
  layouts[`${level}.${template}`]

export type Category = CategoryLeaf | CategoryBranch | CategoryNode
export type Level = 1 | 2 | 3

export const categoryId = (category: Category, level: Level) =>
  category[`category_id_${level}`] || category.category_id

/** Third-level categories always have their whole name. */
export const categoryName = ({ short_name, category_name }: Category, level: Level) =>
  (level < 3 && short_name) || category_name

/** Opens the list of a category's goods. */
export const toListDetail = (category_id: number) => redirectTo('/pages/goods/list/list', { category_id })
