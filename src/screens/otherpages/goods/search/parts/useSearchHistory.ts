import { ref } from 'vue'
import { onShow } from '@/platform/screens'
import { stored } from '@/platform/storage'

/** The oldest first. */
const storedWords = stored('search', [''])

/** What has been searched for on this phone, the newest first. */
export function useSearchHistory() {
  const words = ref<string[]>([])
  const read = () => {
    words.value = (storedWords.get() ?? []).reverse()
  }
  onShow(read)

  const without = (word: string) => (storedWords.get() ?? []).filter((other) => other !== word)
  function write(oldestFirst: string[]) {
    storedWords.set(oldestFirst)
    read()
  }
  return {
    words,
    add: (word: string) => write([...without(word), word]),
    remove: (word: string) => write(without(word)),
    clear: () => write([]),
  }
}
