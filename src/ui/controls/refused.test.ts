/*
 * Mounts the quantity stepper and the tick box under a parent that hears their changes but keeps
 * the old props, and checks what they report and what their fields show afterwards. The last two
 * tests look at how a quantity is typed: keyboard, length and selected text.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, type Component } from 'vue'
import { mount } from '@tests/mount'
import QuantityStepper from './quantity-stepper.vue'
import TickBox from './tick-box.vue'

/** A control whose screen refuses every change. */
function open(view: Component, props: object) {
  const changed = vi.fn()
  const page = mount(view, { ...props, onChange: changed })
  return { field: page.querySelector('input') ?? expect.fail('no field'), changed }
}

test.each([
  ['12', 12],
  ['１２', 12],
  ['1,200', 1200],
  ['', 0],
])(
  'the quantity “%s” is read as %d, and the old one returns if the new one is refused',
  async (text, num) => {
    const { field, changed } = open(QuantityStepper, { num: 5 })
    field.value = text
    field.dispatchEvent(new Event('change'))
    expect(changed).toHaveBeenCalledWith('input', num)
    // The prop stays at 5, so no new value comes from above; the stepper has to put the 5 back
    // into its field by itself.
    await nextTick()
    expect(field.value).toBe('5')
  },
)

test('a box that can’t be ticked stays empty', async () => {
  const { field, changed } = open(TickBox, { checked: false, label: '逍遥丸' })
  field.click()
  expect(changed).toHaveBeenCalledOnce()
  await nextTick()
  expect(field.checked).toBe(false)
})

test.each([
  [{ atMin: true }, '+'],
  [{ atMax: true }, '-'],
])('a quantity with %o only reacts to “%s”', (limit, way) => {
  const { field, changed } = open(QuantityStepper, { num: 5, ...limit })
  // Both buttons are tapped one after the other, but just one call may come. It carries the way
  // and the current 5, not the result 4 or 6.
  field.parentElement?.querySelectorAll('button').forEach((button) => button.click())
  expect(changed.mock.calls).toEqual([[way, 5]])
})

test('a quantity is typed on the keyboard for numbers, and may go into the tens of thousands', () => {
  const { field } = open(QuantityStepper, { num: 1 })
  expect(field.getAttribute('inputmode')).toBe('numeric')
  expect(field.maxLength).toBeGreaterThan(4)
})

test('what is typed into a quantity replaces it, also on phones that place the cursor with the tap', () => {
  const { field } = open(QuantityStepper, { num: 125 })
  const selected = () => field.value.slice(field.selectionStart ?? 0, field.selectionEnd ?? 0)
  field.focus()
  expect(selected()).toBe('125')
  // This puts the cursor behind the first digit before the click arrives, as those phones do.
  field.setSelectionRange(1, 1)
  field.click()
  expect(selected()).toBe('125')
  // The second tap is meant for a place in the number.
  field.setSelectionRange(1, 1)
  field.click()
  expect(selected()).toBe('')
})
