import { untilLoaded } from './retries'

/** Columns of wheels, and pictures side by side. The panels of tabs are built like pictures, but hold text to select. */
const turnable =
  '.van-picker__columns, :not(.van-tabs__track) > .van-swipe__track:not(.van-swipe__track--vertical)'

/** Lets a mouse turn wheels and pictures as a finger does. */
export function followMouse() {
  if ('ontouchstart' in window) return
  void untilLoaded(() => import('@vant/touch-emulator'))

  /** Where the main button went down on something that turns. */
  let start: PointerEvent | undefined
  window.addEventListener(
    'pointerdown',
    (event) => {
      const turns = event.target instanceof Element && event.target.closest(turnable)
      // On a Mac, a click with the control key opens a menu.
      start = turns && event.button === 0 && !event.ctrlKey ? event : undefined
      // With this attribute, the emulator makes no touches.
      document.documentElement.toggleAttribute('data-no-touch-simulate', !start)
    },
    true,
  )

  // Otherwise the browser would take hold of a picture itself, and lose a click on one whenever the mouse moves.
  window.addEventListener('dragstart', (event) => {
    if (event.target instanceof Element) event.preventDefault()
  })

  // After a drag, the browser also reports a click, which would open the picture that was turned. Clicks made by keys have no place.
  window.addEventListener(
    'click',
    (event) => {
      if (!start || !event.detail) return
      if (Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) <= 10) return
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
}
