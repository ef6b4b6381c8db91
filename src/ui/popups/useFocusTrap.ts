import { nextTick, watch, type Ref } from 'vue'

/** Keeps the focus inside an open dialog and returns it afterwards. */
export function useFocusTrap(dialog: Readonly<Ref<HTMLElement | null>>, shown: () => boolean) {
  const focus = () => dialog.value?.focus({ preventScroll: true })

  function keep({ target }: FocusEvent) {
    // Leaves the focus alone in a dialog above this one.
    if (target instanceof Element && !target.closest('[role="dialog"], dialog')) focus()
  }

  // A tap outside would blur everything, and Escape would no longer be heard.
  function bring({ relatedTarget }: FocusEvent) {
    if (!relatedTarget && document.hasFocus()) focus()
  }

  watch(
    shown,
    (isShown, _, onCleanup) => {
      if (!isShown) return
      const before = document.activeElement
      void nextTick(focus)
      document.addEventListener('focusin', keep)
      document.addEventListener('focusout', bring)
      onCleanup(() => {
        document.removeEventListener('focusin', keep)
        document.removeEventListener('focusout', bring)
        if (before instanceof HTMLElement) before.focus({ preventScroll: true })
      })
    },
    { immediate: true },
  )
}
