import { nextTick } from 'vue'

/**
 * After an input, makes a text field show exactly the text that is `held`. Vue only updates the field when the held text
 * changes, and a digit too many doesn't change it.
 */
export async function settleField(event: Event, held: () => string | undefined) {
  const field = event.target
  if (!(field instanceof HTMLInputElement) || (event instanceof InputEvent && event.isComposing)) return
  await nextTick()
  const text = held() ?? ''
  if (field.value !== text) field.value = text
}
