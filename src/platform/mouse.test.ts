import { expect, onTestFinished, test, vi } from 'vitest'
import { followMouse } from './mouse'

test('a mouse that turns a picture doesn’t open it, and one that clicks does', async () => {
  const touch = Object.getOwnPropertyDescriptor(window, 'ontouchstart') ?? {}
  Reflect.deleteProperty(window, 'ontouchstart')
  const listens = vi.spyOn(window, 'addEventListener')
  onTestFinished(() => {
    Object.defineProperty(window, 'ontouchstart', touch)
    for (const [type, listener, options] of listens.mock.calls) {
      window.removeEventListener(type, listener, options)
    }
  })
  followMouse()
  await import('@vant/touch-emulator')

  const picture = document.body.appendChild(document.createElement('button'))
  onTestFinished(() => picture.remove())
  const open = vi.fn()
  picture.addEventListener('click', open)
  const clickAfter = (way: number, detail = 1) => {
    open.mockClear()
    const place = { bubbles: true, cancelable: true, clientY: 200 }
    picture.dispatchEvent(new MouseEvent('mousedown', { ...place, clientX: 300 }))
    picture.dispatchEvent(new MouseEvent('mouseup', { ...place, clientX: 300 - way }))
    picture.dispatchEvent(new MouseEvent('click', { ...place, clientX: 300 - way, detail }))
    return open.mock.calls.length
  }
  expect([clickAfter(0), clickAfter(4), clickAfter(120)]).toEqual([1, 1, 0])
  // A key's click has no place.
  expect(clickAfter(300, 0)).toBe(1)
})
