import { ref } from 'vue'
import { LostRequest } from '@/services/request'

/** Loads the main content of a screen. While `lost` is set, show `<load-failed>`. */
export function useLoad(fetch: () => Promise<unknown>) {
  const lost = ref(false)

  async function load() {
    lost.value = false
    try {
      await fetch()
    } catch (error) {
      lost.value = error instanceof LostRequest
    }
  }

  return { load, lost }
}
