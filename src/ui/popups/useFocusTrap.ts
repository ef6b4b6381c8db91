import { nextTick, watch, type Ref } from 'vue'
import { guardTaps } from '@/platform/tapGuard'

type Box = Readonly<Ref<HTMLElement | null>>

/** The open dialogs, the topmost last. */
const open: Box[] = []

/**
 * Keeps the focus inside an open dialog and returns it afterwards. Taps that were meant for what the dialog has just
 * covered do nothing.
 */
export function useFocusTrap(dialog: Box, shown: () => boolean) {
  const focus = () => dialog.value?.focus({ preventScroll: true })
  const isTopmost = () => open.at(-1) === dialog

  function keep({ target }: FocusEvent) {
    if (!isTopmost() || !(target instanceof Element)) return
    // Other dialogs above this one, such as the picture preview, look after themselves.
    const other = target.closest('[role="dialog"]')
    const isBelow = !other || open.slice(0, -1).some((below) => other.contains(below.value))
    if (isBelow) focus()
  }

  // A tap outside would blur everything, and Escape would no longer be heard.
  function bring({ relatedTarget }: FocusEvent) {
    if (isTopmost() && !relatedTarget && document.hasFocus()) focus()
  }

  watch(
    shown,
    (isShown, _, onCleanup) => {
      if (!isShown) return
      guardTaps()
      const before = document.activeElement
      open.push(dialog)
      void nextTick(focus)
      document.addEventListener('focusin', keep)
      document.addEventListener('focusout', bring)
      onCleanup(() => {
        open.splice(open.indexOf(dialog), 1)
        document.removeEventListener('focusin', keep)
        document.removeEventListener('focusout', bring)
        if (before instanceof HTMLElement) before.focus({ preventScroll: true })
      })
    },
    { immediate: true },
  )
}
