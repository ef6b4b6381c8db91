import { ref } from 'vue'

/**
 * Something new is below the user's finger, because a screen or dialog has just opened, or a dialog was answered. Taps have no
 * effect until the user has stopped tapping quickly, and the dialog has stopped moving.
 */
export const isGuarded = ref(false)
let timer: ReturnType<typeof setTimeout> | undefined

/** A live list of the open popups. */
const popups = document.getElementsByClassName('van-popup')

/** A slow phone may begin to slide a popup in long after it was opened. Until then Vue marks it with the class below. */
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

/**
 * A swipe isn't a second tap, so the next touch counts sooner. Not at once: after a tap that slipped, a third may follow. Hardly
 * any question is long enough to scroll, so a swipe there counts as such a tap.
 */
export function endGuard() {
  if (!document.querySelector('.modal')) endSoon(250)
}
