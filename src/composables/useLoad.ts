import { ref } from 'vue'
import { LostRequest } from '@/services/api'

/** Fetches what a screen can't do without. While `lost` is set, `<load-failed>` offers to try again. */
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
