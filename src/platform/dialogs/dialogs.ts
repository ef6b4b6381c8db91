import { reactive, shallowReactive, watch } from 'vue'
import { holdBackKey, topScreen } from '@/platform/screens'

/** The short notice over the screen: a toast, or the loading indicator, which a toast replaces. */
interface Notice {
  title: string
  icon: 'none' | 'success' | 'loading'
  /** Keeps taps and keys from the screen below. */
  mask: boolean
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

function show(next: Omit<Notice, 'shown'>) {
  clearTimeout(timer)
  Object.assign(notice, next, { shown: true })
}

const hide = () => {
  clearTimeout(timer)
  notice.shown = false
}

export interface ToastOptions {
  title?: string
  icon?: 'none' | 'success'
  mask?: boolean
  /** Milliseconds; 1500 unless given. */
  duration?: number
  /** Runs as soon as the toast is shown. */
  success?: () => void
}

export function showToast({
  title = '',
  icon = 'none',
  mask = false,
  duration = 1500,
  success,
}: ToastOptions) {
  if (title) {
    show({ title, icon, mask })
    timer = setTimeout(hide, duration)
  }
  success?.()
}

export const showLoading = ({ title = '', mask = false } = {}) => show({ title, icon: 'loading', mask })

/** Takes the loading indicator away; a toast that has replaced it stays. */
export function hideLoading() {
  if (notice.icon === 'loading') hide()
}

export interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
}

/** Asks the user; true when confirmed, false when cancelled or dismissed with the back key. */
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

/** A screen that is left takes its indicator along, and no mask outlives it. */
export const followScreens = () =>
  watch(
    topScreen,
    () => {
      hideLoading()
      notice.mask = false
    },
    { flush: 'sync' },
  )
