import { onScopeDispose } from 'vue'
import { showModal } from '@/platform/dialogs'
import { onBackPress, useStillHere } from '@/platform/screens'
import { goBack } from '@/services/navigation'

/** Asks who is about to leave; `content` names what he would lose. */
export const askToLeave = (content: string) =>
  showModal({ title: '确认离开吗？', content, cancelText: '留在此页', confirmText: '离开' })

/** Those of all open screens. */
const questions = new Set<() => string | undefined>()
/** The user would lose something that he has entered on one of them. */
export const hasEntries = () => [...questions].some((question) => question())

/**
 * Who goes back is asked first while `question` gives a text: it names what he would lose. Returns what a button of the
 * screen's own for that does.
 */
export function useLeaveQuestion(question: () => string | undefined) {
  const ifStillHere = useStillHere()
  questions.add(question)
  onScopeDispose(() => questions.delete(question))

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
