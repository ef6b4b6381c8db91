import { reactive, shallowReactive, watch } from 'vue'
import { holdBackKey, topScreen } from '@/platform/screens'
import { guardTaps } from '@/platform/tapGuard'

/** A toast or the loading indicator; there is only one at a time. */
interface Notice {
  title: string
  icon: 'none' | 'success' | 'loading'
  /** Blocks the screen below. With "page" the title bar still leads back. */
  mask: boolean | 'page'
  shown: boolean
}

export interface Modal {
  id: number
  title: string
  content: string
  showCancel: boolean
  cancelText: string
  confirmText: string
  answer: (confirmed: boolean) => void
}

export const notice = reactive<Notice>({ title: '', icon: 'none', mask: false, shown: false })
export const modals = shallowReactive<Modal[]>([])
let modalCount = 0

let timer: ReturnType<typeof setTimeout> | undefined
let noticeCount = 0

/** Returns the number of the notice. */
function show(next: Omit<Notice, 'shown'>) {
  clearTimeout(timer)
  Object.assign(notice, next, { shown: true })
  return ++noticeCount
}

const hide = () => {
  clearTimeout(timer)
  notice.shown = false
}

interface ToastOptions {
  title?: string
  icon?: 'none' | 'success'
  mask?: boolean
  /** Called as soon as the toast is shown. */
  success?: () => void
}

export function showToast(
  { title = '', icon = 'none', mask = false, success }: ToastOptions,
  milliseconds = 1500,
) {
  if (title) {
    show({ title, icon, mask })
    timer = setTimeout(hide, milliseconds)
  }
  success?.()
}

export const showLoading = ({ title = '', mask = false }: Partial<Pick<Notice, 'title' | 'mask'>> = {}) =>
  show({ title, icon: 'loading', mask })

/** A toast that has replaced the indicator stays. */
export function hideLoading() {
  if (notice.icon === 'loading') hide()
}

/**
 * Covers the screen while something runs that a second tap would disturb. The user may still go back. If a mask already covers
 * all of it, its notice is more important, and stays.
 */
export async function whileWaiting<Result>(title: string, run: () => Promise<Result>): Promise<Result> {
  if (notice.shown && notice.mask === true) return run()
  const own = showLoading({ title, mask: 'page' })
  try {
    return await run()
  } finally {
    if (own === noticeCount) hide()
  }
}

/**
 * Covers the screen, and keeps the user on it, while something runs whose result the user has to see. A user who doesn't see that
 * an order was made, for example, might make it again.
 */
export async function whileCovered<Result>(title: string, run: () => Promise<Result>): Promise<Result> {
  showLoading({ title, mask: true })
  const releaseBackKey = holdBackKey(() => true)
  try {
    return await run()
  } finally {
    releaseBackKey()
    hideLoading()
  }
}

/** Waits before a toast from a screen that the user may have left: it would replace a notice of the present screen. */
export async function untilToastEnds() {
  const isShown = () => notice.shown
  if (isShown()) await new Promise((resolve) => watch(isShown, resolve, { once: true }))
}

interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
}

/** Resolves with true when confirmed, false when cancelled or dismissed. */
export function showModal(options: ModalOptions): Promise<boolean> {
  const { title = '', content = '', showCancel = true, cancelText = '取消', confirmText = '确定' } = options
  return new Promise((resolve) => {
    const modal: Modal = {
      id: ++modalCount,
      title,
      content,
      showCancel,
      cancelText,
      confirmText,
      answer(confirmed) {
        releaseBackKey()
        guardTaps()
        const index = modals.indexOf(modal)
        if (index >= 0) modals.splice(index, 1)
        resolve(confirmed)
      },
    }
    modals.push(modal)
    const releaseBackKey = holdBackKey(() => {
      modal.answer(false)
      return true
    })
  })
}

/** Answers all open questions with no. */
export const dismissModals = () => [...modals].forEach((modal) => modal.answer(false))

/** Leaving a screen removes its loading indicator and any mask. */
export const followScreens = () =>
  watch(
    topScreen,
    () => {
      hideLoading()
      notice.mask = false
    },
    { flush: 'sync' },
  )
