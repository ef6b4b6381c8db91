/*
 * Requests categories, labels and brands together and turns each list into name and value pairs.
 * The caller holds the returned object from the start, and its lists stay empty until `loaded`
 * runs.
 */
import { reactive } from 'vue'
import { request } from '@/services/request'
import type { Choice } from '@/ui/lists/filters'
import { useLoad } from '@/ui/states/useLoad'
import { goodsChoices } from '../categoryContract'

/** What a list of goods can be narrowed to. */
export function useGoodsChoices() {
  const choices = reactive({ categories: [] as Choice[], labels: [] as Choice[], brands: [] as Choice[] })
  useLoad(() => request(goodsChoices), {
    once: true,
    loaded({ category, labels, brand }) {
      // Only the properties are replaced, because the caller already holds `choices` itself.
      choices.categories = category.map(({ category_id: value, category_name: name }) => ({ name, value }))
      choices.labels = labels.map(({ id: value, label_name: name }) => ({ name, value }))
      choices.brands = brand.map(({ brand_id: value, brand_name: name }) => ({ name, value }))
    },
  })
  return choices
}
