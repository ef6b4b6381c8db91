/*
 * Mounts the swipe over a ref of slides and moves its clock by hand with fake timers. What is in
 * view is read from the items that aren't inert, so the tests check what can be tapped and not
 * just what is drawn. The button on the page stops the slides and starts them again.
 */
import { h, nextTick, ref, type Ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import AutoSwipe from './auto-swipe.vue'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  vi.stubGlobal('CSS', { supports: () => true })
})
afterEach(() => vi.useRealTimers())

function show(slides: Ref<string[]>) {
  const page = mount({
    render: () =>
      h(
        AutoSwipe<string>,
        { slides: slides.value, label: '' },
        { default: ({ slide }: { slide: string }) => slide },
      ),
  })
  const open = () =>
    [...page.querySelectorAll('.van-swipe-item:not([inert=true])')].map((item) => item.textContent)
  return { page, open }
}

test('the slide in view can be tapped, even after the list has become shorter', async () => {
  const slides = ref(['a', 'b', 'c'])
  const { open } = show(slides)
  expect(open()).toEqual(['a'])
  // Two changes fit into 6500 ms, from a over b to c, so the last place is in view when the list
  // shrinks to one slide.
  await vi.advanceTimersByTimeAsync(6500)
  expect(open()).toEqual(['c'])
  slides.value = ['a']
  await nextTick()
  expect(open()).toEqual(['a'])
})

test('the slides can be stopped, and go on afterwards', async () => {
  const { page, open } = show(ref(['a', 'b', 'c']))
  // The first tap stops the slides, so a is still there after 3600 ms. The second starts them, and
  // the same time brings one change, to b.
  for (const slide of ['a', 'b']) {
    page.querySelector('button')?.click()
    await vi.advanceTimersByTimeAsync(3600)
    expect(open()).toEqual([slide])
  }
})

test('for users who prefer less motion, the slides stand still until they are started', async () => {
  vi.stubGlobal('matchMedia', (wish: string) => ({ matches: wish.includes('reduce') }))
  const { page, open } = show(ref(['a', 'b', 'c']))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(open()).toEqual(['a'])
  page.querySelector('button')?.click()
  await vi.advanceTimersByTimeAsync(3600)
  expect(open()).toEqual(['b'])
})
