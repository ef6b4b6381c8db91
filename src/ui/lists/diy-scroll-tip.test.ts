/*
 * Checks which arrows a row offers at its scroll position and how far a tap scrolls. The sizes are
 * defined on the strip itself, since they decide about the arrows, and the row is then told by a
 * scroll event or by new items.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import ScrollTip from './diy-scroll-tip.vue'

// With 500 pixels of content in a width of 200, 300 is as far as the row can scroll, so only the
// arrow to the left remains there.
test.each([
  [0, '向右滚动', 150],
  [100, '向左滚动 向右滚动', -150],
  [300, '向左滚动', -150],
])(
  'a row that was scrolled by %i of 300 pixels has the arrows “%s”, and the first one scrolls by %i',
  async (scrollLeft, arrows, left) => {
    const page = mount(ScrollTip, { scrolldata: [1, 2, 3, 4] })
    const strip = page.querySelector('.diy-scroll-tip__strip') ?? expect.fail('no row')
    // jsdom has no layout.
    const scrollBy = vi.fn()
    for (const [name, value] of Object.entries({
      scrollLeft,
      scrollWidth: 500,
      clientWidth: 200,
      scrollBy,
    })) {
      Object.defineProperty(strip, name, { value })
    }
    strip.dispatchEvent(new Event('scroll'))
    await nextTick()
    const buttons = [...page.querySelectorAll('button')]
    expect(buttons.map(({ ariaLabel }) => ariaLabel).join(' ')).toBe(arrows)
    buttons[0]?.click()
    expect(scrollBy).toHaveBeenCalledWith({ left })
  },
)

test('a row that gets more items than fit has an arrow then', async () => {
  const items = ref([1, 2, 3])
  const page = mount({
    render: () => h(ScrollTip, { scrolldata: items.value }, () => items.value.map((item) => h('i', item))),
  })
  const strip = page.querySelector('.diy-scroll-tip__strip') ?? expect.fail('no row')
  // Three items take 300 pixels and just fit; the fourth makes it 400. The getter counts anew at
  // each reading, so the width grows with the drawn items.
  Object.defineProperty(strip, 'scrollWidth', { get: () => 100 * strip.childElementCount })
  Object.defineProperty(strip, 'clientWidth', { value: 300 })
  expect(page.querySelector('button')).toBeNull()
  items.value = [1, 2, 3, 4]
  // One tick draws the fourth item. The arrow depends on the width after that, so it takes
  // another.
  await nextTick()
  await nextTick()
  expect(page.querySelector('button')?.ariaLabel).toBe('向右滚动')
})
