import { nextTick, watch, type Ref } from 'vue'

/** While a dialog is open, the focus stays in it; afterwards it returns to where it was. */
export function useFocusTrap(dialog: Readonly<Ref<HTMLElement | null>>, shown: () => boolean) {
  const focus = () => dialog.value?.focus({ preventScroll: true })

  function keep({ target }: FocusEvent) {
    // Another dialog may lie above this one.
    if (target instanceof Element && !target.closest('[role="dialog"], dialog')) focus()
  }

  // A tap beside the dialog would take the focus to nowhere, where Escape isn't heard.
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
