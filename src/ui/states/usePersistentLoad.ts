import { onScopeDispose } from 'vue'
import { onShow } from '@/platform/screens'

/**
 * Loads what a form can't do without. Until `load` resolves with true, it is called again on each show of the screen and
 * when the connection returns.
 */
export function usePersistentLoad(load: () => Promise<boolean>) {
  /** Loaded or loading. */
  let settled = false

  async function tryToLoad() {
    if (settled) return
    settled = true
    settled = await load()
  }

  onShow(tryToLoad)
  window.addEventListener('online', tryToLoad)
  onScopeDispose(() => window.removeEventListener('online', tryToLoad))
}
