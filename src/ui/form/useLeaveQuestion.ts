import { onScopeDispose } from 'vue'
import { showModal } from '@/platform/dialogs'
import { onBackPress, useStillHere } from '@/platform/screens'
import { goBack } from '@/services/navigation'

/** Asks the user before leaving. `content` names what would be lost. */
const askToLeave = (content: string) =>
  showModal({ title: '确认离开吗？', content, cancelText: '留在此页', confirmText: '离开' })

/** Each function returns a text that names the entries the user would lose, if any. */
const losses = new Set<() => string | undefined>()
/** Whether the user would lose entries. If so, the page isn't reloaded. */
export const hasEntries = () => [...losses].some((loss) => loss())

function guardEntries(loss: () => string | undefined) {
  losses.add(loss)
  onScopeDispose(() => losses.delete(loss))
}

/**
 * Asks a user who goes back for confirmation, as long as `question` returns a text. The text names what would be lost. Returns
 * what the screen's own button for leaving should call.
 */
export function useLeaveQuestion(question: () => string | undefined) {
  const ifStillHere = useStillHere()
  guardEntries(question)

  async function ask(content: string) {
    if (await askToLeave(content)) ifStillHere(goBack)
  }

  function asks() {
    const content = question()
    if (content) void ask(content)
    return Boolean(content)
  }
  const leave = () => {
    if (!asks()) goBack()
  }
  onBackPress(asks)
  return leave
}

/** Asks before a popup closes, as `useLeaveQuestion` does for a screen. Returns what the popup's close button should call. */
export function useCloseQuestion(question: () => string | undefined, close: () => void) {
  guardEntries(question)
  return async () => {
    const content = question()
    if (!content || (await askToLeave(content))) close()
  }
}
