import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { topScreen } from '@/platform/screens'
import { lostText } from '@/services/request'

/** For a popup that many screens contain but few visits open: its code is loaded when it first opens. */
export function useLazyPopup(fetchCode: () => Promise<unknown>) {
  /** Render the popup only once this is set. */
  const created = ref(false)
  const shown = ref(false)

  async function show() {
    const screen = topScreen.value
    try {
      await fetchCode()
      // The user may have left the screen meanwhile.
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
