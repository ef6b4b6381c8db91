/*
 * Types into the keypad and checks the quantity that `close` gets on submitting. Separators, units
 * and full-width characters are understood, while zero or an empty field closes it with
 * `undefined`.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import QuantityKeypad from './QuantityKeypad.vue'

test.each([
  ['12', 12],
  ['012', 12],
  ['1,200盒', 1200],
  // As a Chinese keyboard writes them.
  ['１２', 12],
  ['1。5', 1.5],
  ['0', undefined],
  ['', undefined],
])('a customer who types “%s” over the present quantity wants %s', async (typed, wanted) => {
  const close = vi.fn()
  const page = mount(QuantityKeypad, { show: true, quantity: 7, onClose: close })
  await nextTick()
  const field = page.querySelector('input') ?? expect.fail('no field')
  expect(field.value).toBe('7')
  // What is typed replaces it.
  await expect.poll(() => [field.selectionStart, field.selectionEnd]).toEqual([0, 1])
  field.value = typed
  // Setting `value` from a script fires no event, so the component would not notice the text
  // without this one.
  field.dispatchEvent(new Event('input'))
  await nextTick()
  page.querySelector('form')?.dispatchEvent(new Event('submit'))
  expect(close.mock.calls).toEqual([[wanted]])
})
