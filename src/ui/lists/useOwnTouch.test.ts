/*
 * Sends touches from inside a small pull-down area and checks which ones are marked as foreign to
 * it.
 */
import { expect, test } from 'vitest'
import { useOwnTouch } from './useOwnTouch'

test.each([
  ['text of the area', '<p></p>', false],
  ['a list inside that is at its top', '<ul><p></p></ul>', false],
  ['a list inside that is scrolled down', '<ul class="scrolled"><p></p></ul>', true],
  ['a popup', '<div class="van-popup"><p></p></div>', true],
  ['an area inside that can be pulled itself', '<div class="van-pull-refresh"><p></p></div>', true],
])('a touch of %s may pull the area around only if it is meant for it', (_, content, isForeign) => {
  const { foreign, touched } = useOwnTouch()
  const area = document.createElement('div')
  area.className = 'van-pull-refresh'
  area.innerHTML = content
  area.addEventListener('touchstart', touched)
  for (const list of area.querySelectorAll('.scrolled')) list.scrollTop = 80
  // The event has to bubble: `touched` listens on the area and compares it, as `currentTarget`,
  // with the closest popup or pull-down area around the touched `p`.
  area.querySelector('p')?.dispatchEvent(new TouchEvent('touchstart', { bubbles: true }))
  expect(foreign.value).toBe(isForeign)
})
