import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import ScrollTip from './diy-scroll-tip.vue'

test.each([
  [0, '向右滚动', 150],
  [100, '向左滚动 向右滚动', -150],
  [300, '向左滚动', -150],
])(
  'a row that was scrolled by %i of 300 pixels has the arrows “%s”, and the first one scrolls by %i',
  async (scrollLeft, arrows, left) => {
    const page = document.createElement('div')
    const app = createApp(ScrollTip, { scrolldata: [1, 2, 3, 4] })
    app.mount(page)
    onTestFinished(() => app.unmount())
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
