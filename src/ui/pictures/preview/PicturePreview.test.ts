/*
 * Drives the full-screen preview with DOM events: a tap on the save button, a swipe and the back
 * key. Downloads end in a stubbed `XMLHttpRequest` that notes the address and fails at once, so
 * the noted addresses tell which picture was being saved.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import { handleBack } from '@/platform/screens'
import PicturePreview from './PicturePreview.vue'

/** Draws a finger to the left. */
function swipe(pictures: Element) {
  // The finger goes 200 pixels to the left, from 300 to 100, and `clientY` stays 0, so the move is
  // purely horizontal.
  for (const [type, clientX] of [
    ['touchstart', 300],
    ['touchmove', 100],
    ['touchend', 100],
  ] as const) {
    // A plain `Event` has no `touches`, so the list is attached by hand.
    const touches = [{ clientX, clientY: 0 }]
    pictures.dispatchEvent(Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches }))
  }
}

test('a user saves the picture that shows, also after turning to the next one', async () => {
  const asked: string[] = []
  // The next toast would wait for an earlier one.
  notice.shown = false
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      open = (_: string, url: string) => asked.push(url)
      onerror?: () => void
      /**
       * The failure comes in a microtask, after `send` has returned, as with a real request. It
       * also ends the first save, so that the button can be used again.
       */
      send = () => queueMicrotask(() => this.onerror?.())
    },
  )
  const urls = ['/a.jpg', '/b.jpg', '/c.jpg']
  const page = mount(PicturePreview, { show: true, urls, index: 1, saveable: true })
  onTestFinished(() => void (notice.shown = false))
  await nextTick()
  await nextTick()
  const save = document.querySelector<HTMLButtonElement>('.picture-preview__save') ?? expect.fail('no button')
  save.click()
  await expect.poll(() => asked).toEqual(['/b.jpg'])
  // A click on a disabled button does nothing, so the second save has to wait for the first to
  // end.
  await expect.poll(() => save.disabled).toBe(false)
  // The preview is still turning to the picture that it opens with.
  for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame)
  swipe(page.querySelector('.van-swipe__track') ?? expect.fail('no pictures'))
  // The label counts from 1 and `index` from 0: the preview opens at index 1, `/b.jpg`, and the
  // swipe leads to index 2, which is picture 3, `/c.jpg`.
  await expect.poll(() => page.querySelector('[role=dialog]')?.ariaLabel).toBe('图片预览，第3张，共3张')
  save.click()
  await expect.poll(() => asked).toEqual(['/b.jpg', '/c.jpg'])
})

test('the back key closes an enlarged picture, not the screen', async () => {
  const closed = vi.fn()
  mount(PicturePreview, { show: true, urls: ['/a.jpg'], index: 0, saveable: false, onClose: closed })
  await nextTick()
  expect([handleBack(), closed.mock.calls.length]).toEqual([true, 1])
})
