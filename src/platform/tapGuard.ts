import { ref } from 'vue'

/**
 * Something else lies below the user's finger than a moment ago, because a screen or dialog has opened, or a dialog was
 * answered. Until his quick taps are over, they reach nothing.
 */
export const isGuarded = ref(false)
let timer: ReturnType<typeof setTimeout> | undefined

export function guardTaps() {
  isGuarded.value = true
  clearTimeout(timer)
  timer = setTimeout(() => (isGuarded.value = false), 400)
}
