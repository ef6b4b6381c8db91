import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { topScreen } from '@/platform/screens'

/**
 * For a popup that many screens place and few visits open: until it first opens nothing of it is created, nor its
 * code fetched.
 */
export function useFirstOpening(fetchCode: () => Promise<unknown>) {
  const created = ref(false)
  const shown = ref(false)

  async function show() {
    const { id } = topScreen.value
    try {
      await fetchCode()
      // The user may have gone on meanwhile.
      if (topScreen.value.id !== id) return
      created.value = true
      shown.value = true
    } catch {
      showToast({ title: '网络异常，请稍后重试' })
    }
  }

  const close = () => {
    shown.value = false
  }

  return { created, shown, show, close }
}
