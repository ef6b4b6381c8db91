/*
 * Plays a touch on a cart row event by event and reads from the transform where the row comes to
 * rest. Swiping may uncover the delete button but must not remove anything by itself.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import SwipeToDelete from './SwipeToDelete.vue'

test.each([
  ['a short swipe leaves a row of the cart in its place', 250, 0],
  ['a swipe over more than half of the delete button uncovers it', 170, -100],
])('%s', async (_, end, offset) => {
  // jsdom has no layout.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 100, 60))
  const remove = vi.fn()
  const page = mount(SwipeToDelete, { name: '枸杞子', onRemove: remove })
  const row = page.querySelector('.cart-row')
  // The finger starts at 280. Ending at 250 moves it by 30 and the row goes back; ending at 170
  // moves it by 110, but the row stops at the button's width of 100.
  for (const [kind, clientX] of [
    ['touchstart', 280],
    ['touchmove', end],
    ['touchend', end],
  ] as const) {
    const touch = new Event(kind, { bubbles: true, cancelable: true })
    // A plain Event has no touches, so they are added by hand.
    row?.dispatchEvent(Object.assign(touch, { touches: [{ clientX, clientY: 0 }] }))
    await nextTick()
  }
  const wrapper = page.querySelector<HTMLElement>('.van-swipe-cell__wrapper')
  expect(wrapper?.style.transform).toBe(`translate3d(${offset}px, 0, 0)`)
  expect(remove).not.toHaveBeenCalled()
})
