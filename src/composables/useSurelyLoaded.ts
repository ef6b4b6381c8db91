import { onScopeDispose } from 'vue'
import { onShow } from '@/platform/screens'

/**
 * Loads what a form can't be filled in without, as the screen opens. As long as it hasn't come (`load` gives false), it
 * is asked for again when the connection returns, or the user.
 */
export function useSurelyLoaded(load: () => Promise<boolean>) {
  let settled = false

  async function ask() {
    if (settled) return
    // One request at a time.
    settled = true
    settled = await load()
  }

  onShow(ask)
  window.addEventListener('online', ask)
  onScopeDispose(() => window.removeEventListener('online', ask))
}
