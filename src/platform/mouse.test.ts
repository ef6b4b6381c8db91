/*
 * Plays mouse gestures on a page with one turnable picture and one plain button, and records which
 * touches and clicks reach the page. The window must look like one without touch before
 * `followMouse` runs, and the emulator must be loaded before the first gesture.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { followMouse } from './mouse'

test('a mouse turns pictures without opening them, and clicks or selects text everywhere else', async () => {
  // `followMouse` gives up where this property exists. It is kept here to be put back at the end.
  const touch = Object.getOwnPropertyDescriptor(window, 'ontouchstart') ?? {}
  Reflect.deleteProperty(window, 'ontouchstart')
  // `followMouse` offers no way to remove its listeners, so the spy remembers them for the
  // cleanup.
  const listens = vi.spyOn(window, 'addEventListener')
  onTestFinished(() => {
    Object.defineProperty(window, 'ontouchstart', touch)
    for (const [type, listener, options] of listens.mock.calls) {
      window.removeEventListener(type, listener, options)
    }
  })
  followMouse()
  await import('@vant/touch-emulator')

  const page = document.body.appendChild(document.createElement('div'))
  onTestFinished(() => {
    page.remove()
    document.documentElement.removeAttribute('data-no-touch-simulate')
  })
  // Only the first button matches the selector for things that turn.
  page.innerHTML = '<div><button class="van-swipe__track">图片</button></div><button>发送</button>'
  const [picture, send] = page.querySelectorAll('button')
  // The keyboard stays open.
  send?.addEventListener('pointerdown', (event) => event.preventDefault())
  const heard: string[] = []
  // Heard while bubbling, so a click that is stopped at the window on its way down never gets
  // here.
  for (const type of ['touchstart', 'click']) page.addEventListener(type, () => heard.push(type))

  /** What follows when the mouse moves that far between press and release. */
  const drag = (target: Element | undefined, way: number, ctrlKey = false) => {
    // Emptied in place, because the listeners hold this same list.
    heard.length = 0
    const from = { bubbles: true, cancelable: true, clientX: 300, ctrlKey }
    // A click with `detail` 0 would pass for one made by a key.
    const to = { ...from, clientX: 300 - way, detail: 1 }
    // Once `pointerdown` is prevented, browsers only report the click.
    if (target?.dispatchEvent(new PointerEvent('pointerdown', from))) {
      target.dispatchEvent(new MouseEvent('mousedown', from))
      target.dispatchEvent(new MouseEvent('mouseup', to))
    }
    target?.dispatchEvent(new MouseEvent('click', to))
    return heard.join()
  }
  expect(drag(picture, 4)).toBe('touchstart,click')
  // 120 pixels are over the limit of 10, so the click is swallowed; the 4 above were not.
  expect(drag(picture, 120)).toBe('touchstart')
  expect(drag(picture, 4, true)).toBe('click')
  // A key's click has no place.
  picture?.click()
  expect(heard).toContain('click')
  expect(drag(send, 15)).toBe('click')
  // Here it selects text.
  expect(drag(page, 120)).toBe('click')
})
