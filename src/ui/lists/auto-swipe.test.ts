import { createApp, h, nextTick, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import AutoSwipe from './auto-swipe.vue'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
})
afterEach(() => vi.useRealTimers())

test('the slide in view can be tapped, even after the list has become shorter', async () => {
  const slides = ref(['a', 'b', 'c'])
  const page = document.createElement('div')
  const app = createApp({
    render: () =>
      h(
        AutoSwipe<string>,
        { slides: slides.value, label: '' },
        { default: ({ slide }: { slide: string }) => slide },
      ),
  })
  app.mount(page)
  const open = () =>
    [...page.querySelectorAll('.van-swipe-item:not([inert=true])')].map((item) => item.textContent)
  expect(open()).toEqual(['a'])
  await vi.advanceTimersByTimeAsync(6500)
  expect(open()).toEqual(['c'])
  slides.value = ['a']
  await nextTick()
  expect(open()).toEqual(['a'])
  app.unmount()
})
