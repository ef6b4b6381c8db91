import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@/platform/mount'
import ScrollTip from './diy-scroll-tip.vue'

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
