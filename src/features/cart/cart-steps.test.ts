/*
 * Mounts the steps of a cart card and checks the buttons offered, by their labels and by the
 * changes they emit.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import CartSteps from './cart-steps.vue'

test.each([
  [0, false, '增加：枸杞子', '+'],
  [1, false, '减少：枸杞子 1 增加：枸杞子', '-+'],
  // There are no more.
  [12, true, '减少：枸杞子 12', '-'],
])('with %i in the cart, and no more to be had: %s, a card offers “%s”', (num, closed, shown, changes) => {
  const change = vi.fn()
  const page = mount(CartSteps, { num, closed, name: '枸杞子', onChange: change })
  const parts = [...page.querySelectorAll<HTMLElement>('button, .cart-steps__number')]
  expect(parts.map((part) => part.ariaLabel ?? part.textContent).join(' ')).toBe(shown)
  // The number is clicked as well and must emit nothing: with 1 in the cart, three clicks give
  // just “-+”.
  for (const part of parts) part.click()
  expect(change.mock.calls.join('')).toBe(changes)
})
