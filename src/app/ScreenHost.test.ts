import { afterEach, expect, test } from 'vitest'
import { createApp, h } from 'vue'
import { onReachBottom, relaunch, topScreen } from '@/platform/screens'
import ScreenHost from './ScreenHost.vue'

let app: ReturnType<typeof createApp>
afterEach(() => app.unmount())

test('the end of a page is reported once, and again after scrolling away or when the page has grown', () => {
  relaunch({ path: '/x', query: {} })
  const screen = topScreen.value
  let reached = 0
  screen.view = {
    setup() {
      onReachBottom(() => reached++)
      return () => 'page'
    },
  }
  const place = document.createElement('div')
  app = createApp(() => h(ScreenHost, { screen }))
  app.mount(place)
  const page = place.querySelector('.screen')
  const scroll = (scrollTop: number, scrollHeight: number) => {
    Object.defineProperties(page, {
      scrollTop: { value: scrollTop, configurable: true },
      scrollHeight: { value: scrollHeight, configurable: true },
      clientHeight: { value: 700, configurable: true },
    })
    page?.dispatchEvent(new Event('scroll'))
    return reached
  }
  expect([scroll(0, 2000), scroll(1260, 2000), scroll(1300, 2000)]).toEqual([0, 1, 1])
  // The next page was lost.
  expect([scroll(1000, 2000), scroll(1300, 2000)]).toEqual([1, 2])
  expect([scroll(1300, 2010), scroll(1300, 3000)]).toEqual([3, 3])
})
