import { watch } from 'vue'
import { topScreen } from '@/platform/screens'
import { holdRequests } from '@/services/send'

const painted = () =>
  new Promise<void>((resolve) => {
    // The frame is painted before the timer fires.
    requestAnimationFrame(() => setTimeout(resolve))
    // In the background there are no frames.
    setTimeout(resolve, 500)
  })

/** Sending a screen's requests takes a slow phone as long as drawing it. So they are sent once the user sees the screen. */
export const drawFirst = () => holdRequests(painted())

export function followDrawing() {
  watch([topScreen, () => topScreen.value.view], drawFirst, { flush: 'sync' })
}
