import { ref } from 'vue'
import type { Sorting } from '@/ui/lists/sorting'
import { useFilter } from '@/ui/lists/useFilter'
import { anyGoods, type GoodsSearchFields } from './goodsSearch'

/** What a list of goods is searched by, sorted by and narrowed to, for `<goods-finder>`. */
export function useGoodsSearch({
  words = '',
  category_id = anyGoods.category_id,
  sort = '' as Sorting['sort'],
} = {}) {
  const keyword = ref(words)
  /** The keyword that the list was last searched for. */
  const searched = ref(words)
  const sorting = ref<Sorting>({ order: '', sort })
  const filter = useFilter(anyGoods, { first: { ...anyGoods, category_id } })
  return {
    keyword,
    searched,
    sorting,
    filter,
    fields: (): GoodsSearchFields => ({ keyword: searched.value, ...sorting.value, ...filter.values }),
  }
}
export type GoodsSearch = ReturnType<typeof useGoodsSearch>
