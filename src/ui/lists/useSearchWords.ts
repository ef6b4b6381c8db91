import { ref, watch } from 'vue'

/**
 * For a search box that searches when its words are confirmed. `keyword` is the text in the box. `searched` is what to ask the
 * shop for, even when the list loads again while the user types the next words. Emptying the box searches at once. `load` is
 * called on every search.
 */
export function useSearchWords(load: () => void) {
  const keyword = ref('')
  const searched = ref('')
  function search() {
    searched.value = keyword.value.trim()
    load()
  }
  watch(keyword, (text) => {
    if (!text && searched.value) search()
  })
  return { keyword, searched, search }
}
