/*
 * Taps the confirm button as a finger would, with a field in focus that corrects its number on
 * blur, and counts how often `confirm` is emitted. A number that the correction changes must be
 * seen before it is sent.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import ConfirmButton from './confirm-button.vue'

// Full-width digits that become plain ones are still the same number, so the first tap sends it. 7
// turning into 10 is another number, so only the second tap does.
test.each([
  ['12', '12', 1],
  ['１２', '12', 1],
  ['7', '10', 0],
])('a number typed as “%s” that becomes %s after the tap is sent %i times', async (typed, becomes, times) => {
  const confirmed = vi.fn()
  const page = mount(ConfirmButton, { onConfirm: confirmed })
  const field = document.body.appendChild(document.createElement('input'))
  onTestFinished(() => field.remove())
  // Stands in for a field that corrects its entry when it loses the focus.
  field.addEventListener('blur', () => (field.value = becomes))
  field.value = typed
  field.focus()
  const button = page.querySelector('button') ?? expect.fail('no button')
  const tap = async () => {
    // The focus follows the finger unless the app keeps it where it is.
    if (button.dispatchEvent(new MouseEvent('mousedown', { cancelable: true }))) button.focus()
    button.click()
    await nextTick()
    await nextTick()
  }
  await tap()
  expect(confirmed).toHaveBeenCalledTimes(times)
  // By now, the user has seen the number.
  await tap()
  expect(confirmed).toHaveBeenCalledTimes(times + 1)
})

test('a tap while something is being sent doesn’t send it again', () => {
  const confirmed = vi.fn()
  const page = mount(ConfirmButton, { busy: true, onConfirm: confirmed })
  page.querySelector('button')?.click()
  expect(confirmed).not.toHaveBeenCalled()
})
