import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { LostTransfer } from '@/platform/files'
import { showAgain, topScreen, useScreen, wasLeft } from '@/platform/screens'
import { lostText } from '@/services/request'

/**
 * Wraps an action that sends something: a second tap does nothing while it runs. `busy` disables the button. A toast reports a
 * lost upload or download.
 */
export function useAction<Words extends unknown[]>(action: (...words: Words) => Promise<unknown>) {
  const busy = ref(false)
  const screen = useScreen()

  async function run(...words: Words) {
    if (busy.value) return
    busy.value = true
    try {
      await action(...words)
    } catch (error) {
      if (!(error instanceof LostTransfer)) throw error
      showToast({ title: lostText })
    } finally {
      busy.value = false
      // The user has gone on, perhaps to a screen that shows what the action has changed.
      if (wasLeft(screen)) showAgain(topScreen.value)
    }
  }

  return { run, busy }
}
