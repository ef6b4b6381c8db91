import { ref } from 'vue'

/**
 * Something else lies below the user's finger than a moment ago, because a screen or dialog has opened, or a dialog was
 * answered. Until his quick taps are over and the dialog stands still, they reach nothing.
 */
export const isGuarded = ref(false)
let timer: ReturnType<typeof setTimeout> | undefined

/** Those of the moment. */
const popups = document.getElementsByClassName('van-popup')

/** A slow phone may begin to slide a popup in long after it was opened. Until then Vue marks it. */
const isMoving = () =>
  [...popups].some((popup) => popup.matches('[class*="-enter-from"]') || popup.getAnimations?.().length)

function endSoon(milliseconds: number) {
  clearTimeout(timer)
  timer = setTimeout(() => (isMoving() ? endSoon(50) : (isGuarded.value = false)), milliseconds)
}

export function guardTaps() {
  isGuarded.value = true
  endSoon(400)
}
