import { hideLoading, showLoading, showModal, showToast } from '@/platform/dialogs'
import { isOnTop, useStillHere, useScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { lostText } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { doubtAbout, type Question, type Unfound } from './doubts'

interface Words<About> {
  /** What the user calls the thing that was sent, such as "提现". */
  name: string
  /** The screen where the user can look for it. */
  records: (about: About) => string
  /** Called when the shop can't say what became of the request, so that the user decides whether to send it again. */
  looks?: () => void
}

/** A doubt that a screen settles before the user may send a new one. */
export function useDoubt<About extends object, Result extends object>(
  question: Question<About, Result>,
  { name, records, looks }: Words<About>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const doubt = doubtAbout(question)

  /**
   * Settles the doubt while the user waits. After 'silent' and 'untellable', the user has read that nobody knows, or is no longer
   * there. A user who was asked to look for it earlier may go on: then the result is 'nothing'.
   */
  async function findOut(own?: About): Promise<Result | Unfound> {
    if (!isOnTop(screen)) return 'silent'
    if (!own && !doubt.isPossible()) return 'nothing'
    const user = currentCustomer()
    showLoading({ title: `正在确认${name}...`, mask: true })
    const result = await doubt.settle(() => isOnTop(screen), own)
    if (!isOnTop(screen)) return 'silent'
    hideLoading()
    if (typeof result === 'object' || result === 'nothing' || user !== currentCustomer()) return result
    if (!own && doubt.isLeftToUser()) return 'nothing'
    await tell(own, result === 'untellable')
    return result
  }

  /**
   * Tells the user that nobody knows what became of the request, and offers to show the records. A user who opens them may send a
   * new request from then on. If the shop will never be able to say (`isFinal`), even a user who doesn't open them may. The next
   * time, the shop is still asked first, because the records may not have loaded either.
   */
  async function tell(about = doubt.get(), isFinal = false) {
    // It isn't even known who the user is.
    if (!about) return showToast({ title: lostText })
    const wantsToSee = await showModal({
      title: `暂时无法确认${name}是否已提交`,
      content: `请先查看记录：如已有这笔${name}，请勿重复提交；如没有，再返回重新提交。`,
      cancelText: '知道了',
      confirmText: '查看记录',
    })
    if (!wantsToSee && !isFinal) return
    doubt.leaveToUser()
    looks?.()
    if (wantsToSee) ifStillHere(() => redirectTo(records(about)))
  }

  return {
    ...doubt,
    /** Asks once, without showing anything. */
    look: () => doubt.settle(() => false),
    findOut,
  }
}
