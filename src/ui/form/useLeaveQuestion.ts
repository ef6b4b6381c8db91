import { onScopeDispose } from 'vue'
import { showModal } from '@/platform/dialogs'
import { onBackPress, useStillHere } from '@/platform/screens'
import { goBack } from '@/services/navigation'

/** Asks who is about to leave; `content` names what he would lose. */
const askToLeave = (content: string) =>
  showModal({ title: '确认离开吗？', content, cancelText: '留在此页', confirmText: '离开' })

/** Each names what the user would lose of what he has entered, if anything. */
const losses = new Set<() => string | undefined>()
/** Then the page isn't loaded anew. */
export const hasEntries = () => [...losses].some((loss) => loss())

function guardEntries(loss: () => string | undefined) {
  losses.add(loss)
  onScopeDispose(() => losses.delete(loss))
}

/**
 * Who goes back is asked first while `question` gives a text: it names what he would lose. Returns what a button of the
 * screen's own for that does.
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

/** The same for a popup. Returns what closes it. */
export function useCloseQuestion(question: () => string | undefined, close: () => void) {
  guardEntries(question)
  return async () => {
    const content = question()
    if (!content || (await askToLeave(content))) close()
  }
}
