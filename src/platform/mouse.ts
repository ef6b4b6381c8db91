import { untilLoaded } from './retries'

/** Lets a mouse turn wheels and pictures as a finger does. */
export function followMouse() {
  if ('ontouchstart' in window) return
  void untilLoaded(() => import('@vant/touch-emulator'))

  // Otherwise the browser would take hold of the picture itself.
  window.addEventListener('dragstart', (event) => {
    if (event.target instanceof Element) event.preventDefault()
  })

  // After a drag, the browser also reports a click, which would open the picture that was turned. Clicks made by keys have no place.
  let start = { clientX: 0, clientY: 0 }
  window.addEventListener('mousedown', (event) => (start = event), true)
  window.addEventListener(
    'click',
    (event) => {
      const way = Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY)
      if (!event.detail || way <= 10) return
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
}
