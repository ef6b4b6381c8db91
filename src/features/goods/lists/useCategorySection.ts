import { computed } from 'vue'
import { request } from '@/services/request'
import type { FilterSection } from '@/ui/lists/filters'
import { useLoad } from '@/ui/states/useLoad'
import { categoryTree } from '../categoryContract'

/** The part of a filter drawer that narrows a list to a category of the first level. */
export function useCategorySection() {
  const categories = useLoad(() => request(categoryTree, {}), { once: true })
  return computed((): FilterSection<'category_id'> => ({
    title: '全部分类',
    kind: 'choices',
    field: 'category_id',
    choices: [
      { name: '全部', value: 0 },
      ...(categories.data ?? []).map(({ category_name: name, category_id: value }) => ({ name, value })),
    ],
  }))
}
