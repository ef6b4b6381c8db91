/*
 * Mounts `GoodsTabs` inside a render function that calls `props()` at each render, so that a ref
 * read there redraws the tabs. The tests check that texts follow their data, that an empty `desc`
 * adds no second line, and that the line's text colour suits its `descColor`.
 */
import { h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import GoodsTabs from './goods-tabs.vue'

function show(props: () => { tabs: { title: string; desc: string }[]; descColor?: string }) {
  return mount({ render: () => h(GoodsTabs, { modelValue: 0, ...props() }) })
}

test('the texts of the tabs change with their data', async () => {
  const desc = ref('即将开始')
  const page = show(() => ({ tabs: [{ title: '08:00', desc: desc.value }] }))
  await nextTick()
  expect(page.textContent).toContain('即将开始')
  desc.value = '抢购中'
  await nextTick()
  expect(page.textContent).toContain('抢购中')
})

test('only a tab with a second line shows one', async () => {
  const tabs = [
    { title: '西药', desc: '' },
    { title: '精选', desc: '店长推荐' },
  ]
  const page = show(() => ({ tabs }))
  await nextTick()
  // Counts the spans within spans of each tab: a title alone makes one, a second line makes two.
  const lines = [...page.querySelectorAll('[role=tab]')].map(
    (tab) => tab.querySelectorAll('span span').length,
  )
  expect(lines).toEqual([1, 2])
})

// On the dark red nothing is set, so the default stays; the light colour needs the ordinary text
// colour.
test.each([
  ['#d8232a', ''],
  ['#ffe7ba', 'var(--color-text)'],
])('the line below the chosen tab’s title can be read on %s', (descColor, text) => {
  const tabs = show(() => ({ tabs: [], descColor })).querySelector<HTMLElement>('.goods-tabs')
  // Without a colour of its own, it is white.
  expect(tabs?.style.getPropertyValue('--goods-tabs-desc-text')).toBe(text)
})
