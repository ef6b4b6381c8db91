/*
 * Mounts a page with two buttons and two dialogs that each have a focus trap, and follows the
 * focus while the dialogs open and close above each other. `look` returns two ids: where the focus
 * went after the change, and where it is after `#other` has tried to take it.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, nextTick, reactive, useTemplateRef } from 'vue'
import { mount } from '@tests/mount'
import { useFocusTrap } from './useFocusTrap'

test('the focus stays in the topmost dialog, and goes back when that closes', async () => {
  const shown = reactive({ sheet: false, question: false })
  const view = defineComponent(() => {
    useFocusTrap(useTemplateRef('sheet'), () => shown.sheet)
    useFocusTrap(useTemplateRef('question'), () => shown.question)
    // A `div` can only take the focus if it has a `tabindex`. With -1, scripts can focus it but
    // the Tab key skips it.
    const dialog = (ref: string) => h('div', { ref, id: ref, role: 'dialog', tabindex: -1 })
    return () => [
      h('button', { id: 'buy' }),
      h('button', { id: 'other' }),
      shown.sheet ? dialog('sheet') : undefined,
      shown.question ? dialog('question') : undefined,
    ]
  })
  const page = mount(view)
  /** Where the focus is after a change, and after something else on the page has tried to take it. */
  const look = async (change: object) => {
    Object.assign(shown, change)
    await nextTick()
    // The trap moves the focus in a `nextTick` of its own, so a second tick makes sure that this
    // has happened.
    await nextTick()
    const first = document.activeElement?.id
    page.querySelector<HTMLElement>('#other')?.focus()
    await nextTick()
    return [first, document.activeElement?.id]
  }
  page.querySelector<HTMLElement>('#buy')?.focus()
  expect(await look({ sheet: true })).toEqual(['sheet', 'sheet'])
  expect(await look({ question: true })).toEqual(['question', 'question'])
  // The sheet had the focus when the question opened, so it gets it back, and as the topmost
  // dialog it holds on to it again.
  expect(await look({ question: false })).toEqual(['sheet', 'sheet'])
  // With no dialog open the listeners are gone: `#buy` gets the focus back, and `#other` may then
  // take it.
  expect(await look({ sheet: false })).toEqual(['buy', 'other'])
  expect(await look({ question: true })).toEqual(['question', 'question'])
})
