import { nextTick } from 'vue'

/**
 * After an input, lets a text field show just what is `held` of it. Vue draws only what has changed, and a digit too many
 * changes nothing.
 */
export async function settleField(event: Event, held: () => string | undefined) {
  const field = event.target
  if (!(field instanceof HTMLInputElement) || (event instanceof InputEvent && event.isComposing)) return
  await nextTick()
  const text = held() ?? ''
  if (field.value !== text) field.value = text
}
