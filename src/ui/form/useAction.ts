import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { LostRequest, lostText, StoreClosed } from '@/services/request'

/** The client has already told the user: the login has ended or the shop has closed. */
const isToldAlready = (error: unknown) => error === false || error instanceof StoreClosed

/** Shows a toast for a lost request. Errors of any other kind are rethrown. */
export function tellLoss(error: unknown) {
  if (error instanceof LostRequest) showToast({ title: lostText })
  else if (!isToldAlready(error)) throw error
}

/**
 * Wraps an action that sends something: a second tap does nothing while it runs, and a lost request is told in a toast.
 * `busy` disables the button.
 */
export function useAction<Words extends unknown[]>(action: (...words: Words) => Promise<unknown>) {
  const busy = ref(false)

  async function run(...words: Words) {
    if (busy.value) return
    busy.value = true
    try {
      await action(...words)
    } catch (error) {
      tellLoss(error)
    } finally {
      busy.value = false
    }
  }

  return { run, busy }
}
