import { usePagedList, type PagedList } from '@/ui/lists/usePagedList'
import { categoryGoods } from '../categoryContract'
import type { GoodsSku } from '../contract'

/** The goods of a category, page by page until all that the shop has counted are there. */
export function useCategoryGoods(fields: () => { category_id: number; category_level?: number }) {
  const list: PagedList<GoodsSku> = usePagedList(categoryGoods, {
    id: ({ sku_id }) => sku_id,
    fields,
    lasting: true,
    // A wrong count must not lead to requests without end.
    hasMore: ({ data }) => data.list.length > 0 && list.rows.length < data.count,
  })
  return list
}
