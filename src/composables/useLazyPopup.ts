import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { topScreen } from '@/platform/screens'
import { lostText } from '@/services/api'

/** For a popup that many screens hold and few visits open: its code is fetched when it first opens. */
export function useLazyPopup(fetchCode: () => Promise<unknown>) {
  /** It has been opened before; until then there is nothing to render. */
  const created = ref(false)
  const shown = ref(false)

  async function show() {
    const screen = topScreen.value
    try {
      await fetchCode()
      // The user may have gone on meanwhile.
      if (topScreen.value !== screen) return
      created.value = true
      shown.value = true
    } catch {
      showToast({ title: lostText })
    }
  }

  const close = () => {
    shown.value = false
  }

  return { created, shown, show, close }
}
