import { ref, watch, type Ref } from 'vue'
import { suggestedGoods } from '@/features/goods/searchContract'
import { newestOnly } from '@/platform/newest'
import { request } from '@/services/request'

/** Goods for what has been typed so far; absent while the shop hasn't answered. */
export function useSuggestions(text: Readonly<Ref<string>>) {
  const suggestions = ref<{ goods_name: string; manufactor: string }[]>()
  const begin = newestOnly()
  watch(text, async (keyword) => {
    const isNewest = begin()
    if (!keyword) {
      suggestions.value = undefined
      return
    }
    const { code, data } = await request(suggestedGoods, { keyword })
    if (isNewest() && code >= 0) suggestions.value = data?.list ?? []
  })
  return suggestions
}
