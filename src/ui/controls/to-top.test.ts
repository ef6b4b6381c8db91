/*
 * Sends scroll positions to the handlers of the top screen and checks when the button appears,
 * then that a tap scrolls the screen to 0.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { topScreen } from '@/platform/screens'
import ToTop from './to-top.vue'

test('the way back to the top is there once the user has scrolled a screen’s height, and gone at the top', async () => {
  const page = mount(ToTop)
  const isThere = []
  // Ten pixels on either side of the screen's height enclose the point at which the button
  // appears.
  for (const scrollTop of [0, innerHeight - 10, innerHeight + 10, 0]) {
    for (const handler of topScreen.value.events.pageScroll) handler(scrollTop)
    await nextTick()
    isThere.push(page.querySelector('[aria-label=回到顶部]') !== null)
  }
  expect(isThere).toEqual([false, false, true, false])

  // The loop ended at 0, where there is no button to tap.
  for (const handler of topScreen.value.events.pageScroll) handler(innerHeight + 10)
  await nextTick()
  page.className = 'screen'
  const scrolled = vi.fn()
  page.scrollTo = scrolled
  page.querySelector('button')?.click()
  expect(scrolled).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ top: 0 }))
})
