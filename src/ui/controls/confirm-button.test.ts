import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import ConfirmButton from './confirm-button.vue'

test.each([
  ['12', '12', 1],
  ['１２', '12', 1],
  ['7', '10', 0],
])('a number typed as “%s” that becomes %s after the tap is sent %i times', async (typed, becomes, times) => {
  const confirmed = vi.fn()
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(ConfirmButton, { onConfirm: confirmed })
  app.mount(page)
  const field = document.body.appendChild(document.createElement('input'))
  onTestFinished(() => {
    app.unmount()
    page.remove()
    field.remove()
  })
  field.addEventListener('blur', () => (field.value = becomes))
  field.value = typed
  field.focus()
  const tap = async () => {
    page.querySelector('button')?.click()
    await nextTick()
    await nextTick()
  }
  await tap()
  expect(confirmed).toHaveBeenCalledTimes(times)
  // By now, the user has seen the number.
  await tap()
  expect(confirmed).toHaveBeenCalledTimes(times + 1)
})
