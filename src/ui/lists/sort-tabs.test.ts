/*
 * Connects the bar to a ref for the sorting and to a real filter, then reads its state from the
 * pressed buttons and the marked arrow. A tap on a tab comes back as a new model, while "筛选" opens
 * the filter's drawer.
 */
import { expect, test } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import SortTabs from './sort-tabs.vue'
import type { Sorting } from './sorting'
import { useFilter } from './useFilter'

test('the bar above a list shows by what it is sorted, in which direction, and whether it is narrowed', async () => {
  const sorting = ref<Sorting>({ order: '', sort: '' })
  const filter = useFilter({ brand: '' })
  const tabs = [
    { name: '综合', order: '' },
    { name: '销量', order: 'sale_num' },
    { name: '价格', order: 'price', turns: true },
  ]
  const page = mount({
    render: () =>
      h(SortTabs, {
        tabs,
        filter,
        modelValue: sorting.value,
        'onUpdate:modelValue': (next: Sorting) => (sorting.value = next),
      }),
  })
  /** The pressed buttons, and the arrow that is marked. */
  const marked = async () => {
    await nextTick()
    const pressed = [...page.querySelectorAll('[aria-pressed=true]')]
    const arrow = page.querySelector('svg[class^=sort-tabs__]')?.getAttribute('class')
    // Without a marked arrow the last part is undefined, which `join` writes as an empty text.
    // That is why such results end with a space.
    return [...pressed.map(({ textContent }) => textContent.trim()), arrow?.replace('sort-tabs__', '')].join(
      ' ',
    )
  }
  const tap = (text: string) => {
    const buttons = [...page.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent.trim() === text)?.click()
    return marked()
  }
  expect(await marked()).toBe('综合 ')
  expect(await tap('价格')).toBe('价格 asc')
  expect(await tap('价格')).toBe('价格 desc')
  // This tab doesn't turn, so no arrow is marked even though its order is desc.
  expect(await tap('销量')).toBe('销量 ')
  // Brand 7 differs from the empty one, so the filter is narrowed and "筛选" counts as pressed
  // beside the tab.
  filter.take({ brand: 7 })
  expect(await marked()).toBe('销量 筛选 ')
  await tap('筛选')
  expect(filter.isOpen).toBe(true)
})
