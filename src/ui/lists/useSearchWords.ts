import { ref, watch } from 'vue'

/**
 * For a search box whose words count once they are confirmed: `keyword` is what it holds, `searched` what to ask the shop
 * for, also when something loads again while the next words are being typed. An emptied box counts at once. `load` is
 * called when `searched` has changed or was confirmed again.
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
