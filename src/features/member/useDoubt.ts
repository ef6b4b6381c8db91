import { hideLoading, showLoading, showModal, showToast } from '@/platform/dialogs'
import { isOnTop, useStillHere, useScreen } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { lostText } from '@/services/request'
import { currentCustomer } from '@/services/session'
import { doubtAbout, type Question, type Unfound } from './doubts'

interface Words<About> {
  /** What the user calls it, as in "提现". */
  name: string
  /** Where he finds it himself. */
  records: (about: About) => string
  /** Called when it is his to decide from now on. */
  looks?: () => void
}

/** A doubt that a screen settles before the user may send another one. */
export function useDoubt<About extends object, Result extends object>(
  question: Question<About, Result>,
  { name, records, looks }: Words<About>,
) {
  const screen = useScreen()
  const ifStillHere = useStillHere(screen)
  const doubt = doubtAbout(question)

  /**
   * Waits with the user until the shop has told, as `settle` does. Where nobody can tell, he has been told so, or has left the
   * screen. Once he has looked for it himself, he may go on.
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
    if (!own && doubt.isLeftToHim()) return 'nothing'
    await tell(own, result === 'untellable')
    return result
  }

  /**
   * Nobody can tell what became of it. Who looks for it himself decides, unless the shop can tell by then: his list may not have
   * loaded either. So does he when no later question could tell.
   */
  async function tell(about = doubt.get(), isFinal = false) {
    // Not even who the user is.
    if (!about) return showToast({ title: lostText })
    const wantsToSee = await showModal({
      title: `暂时无法确认${name}是否已提交`,
      content: `请先查看记录：如已有这笔${name}，请勿重复提交；如没有，再返回重新提交。`,
      cancelText: '知道了',
      confirmText: '查看记录',
    })
    if (!wantsToSee && !isFinal) return
    doubt.leaveToHim()
    looks?.()
    if (wantsToSee) ifStillHere(() => redirectTo(records(about)))
  }

  return {
    ...doubt,
    /** Asks once, without a word. */
    look: () => doubt.settle(() => false),
    findOut,
  }
}
