import { ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { LostRequest, lostText, StoreClosed } from '@/services/api'

/** The user has been told already: the login has ended or the shop has closed. */
const isToldAlready = (error: unknown) => error === false || error instanceof StoreClosed

/** Says that a request is lost, where that is why something failed; an error of another kind is thrown on. */
export function tellLoss(error: unknown) {
  if (error instanceof LostRequest) showToast({ title: lostText })
  else if (!isToldAlready(error)) throw error
}

/**
 * For a tap that asks the shop for something: while it is under way a second tap does nothing, and a lost request is
 * told in a toast. `busy` is for the button.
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
