import { ref } from 'vue'

/**
 * Something else lies below the user's finger than a moment ago, because he has answered a dialog or opened a sheet. Until
 * that is over, a second tap reaches nothing.
 */
export const isGuarded = ref(false)
let timer: ReturnType<typeof setTimeout> | undefined

export function guardTaps() {
  isGuarded.value = true
  clearTimeout(timer)
  timer = setTimeout(() => (isGuarded.value = false), 400)
}
