/*
 * Drives a search box whose text lives in a `ref` of the test, as a screen would hold it, and logs
 * its search and clear events in order. A second test checks that `focused` decides about the
 * focus at the start.
 */
import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import SearchBox from './search-box.vue'

test('a search box puts the keyboard away, leaves out the full stop of a dictated text, and can be emptied', async () => {
  const text = ref('')
  const events: string[] = []
  const page = mount({
    render: () =>
      h(SearchBox, {
        placeholder: '搜索商品',
        modelValue: text.value,
        'onUpdate:modelValue': (typed: string) => (text.value = typed),
        // The text is read when the event comes, so the log also shows whether the model was up to
        // date by then.
        onSearch: () => events.push(`search ${text.value}`),
        onClear: () => events.push(`clear ${text.value}`),
      }),
  })
  const field = page.querySelector('input') ?? expect.fail('no field')
  field.value = '维生素。'
  field.dispatchEvent(new Event('input'))
  await nextTick()
  field.focus()
  page.querySelector<HTMLElement>('[aria-label=搜索]')?.click()
  await nextTick()
  expect(document.activeElement).not.toBe(field)
  // The same words again: the goods may have changed.
  page.querySelector<HTMLElement>('[aria-label=搜索]')?.click()
  await nextTick()
  page.querySelector<HTMLElement>('[aria-label=清空]')?.click()
  await nextTick()
  // The full stop is gone by the first search, and the text is already empty when the clear event
  // comes.
  expect(events).toEqual(['search 维生素', 'search 维生素', 'clear '])
  expect([field.value, document.activeElement, page.querySelector('[aria-label=清空]')]).toEqual([
    '',
    field,
    null,
  ])
})

test.each([true, false])(
  'a search box has the focus from the start only where its screen wants that: %s',
  (focused) => {
    const page = mount(SearchBox, { placeholder: '搜索商品', modelValue: '', focused })
    expect(page.contains(document.activeElement)).toBe(focused)
  },
)
