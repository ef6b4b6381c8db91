import { ref } from 'vue'
import type { ApiResponse } from '@/contract/endpoints'
import { LostRequest } from '@/services/api'

/** Takes a page of a proxy or of a broken server for no answer at all. */
export async function answered<Reply extends ApiResponse>(request: Promise<Reply>): Promise<Reply> {
  const reply = await request
  if (Number.isNaN(reply.code)) throw new LostRequest()
  return reply
}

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
