/*
 * Mounts the popup that follows a sign-in and checks its lines and both ways to close it.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import SignedPopup from './SignedPopup.vue'

// A reward of zero gets no line, and neither does a tomorrow without points.
test.each([
  [{ point: 5, growth: 1 }, 25, '+5 积分 成长值 +1 明日签到可得25积分'],
  [{ point: 0, growth: 1 }, 5, '成长值 +1 明日签到可得5积分'],
  [{ point: 5, growth: 0 }, 5, '+5 积分 明日签到可得5积分'],
  [{ point: 5, growth: 0 }, 0, '+5 积分'],
])('a sign-in that brings %o, and %i points tomorrow, says so', async (reward, tomorrow, text) => {
  mount(SignedPopup, { show: true, reward, tomorrow })
  await nextTick()
  // Searches the whole document, not only the mounted element.
  const lines = [...document.querySelectorAll('.signed-popup p')]
  expect(lines.map(({ textContent }) => textContent.trim()).join(' ')).toBe(text)
})

test.each(['关闭', '知道了'])('“%s” closes the popup that shows what a sign-in has brought', async (name) => {
  const close = vi.fn()
  const page = mount(SignedPopup, {
    show: true,
    reward: { point: 5, growth: 0 },
    tomorrow: 0,
    onClose: close,
  })
  await nextTick()
  const buttons = [...page.querySelectorAll('button')]
  // A button with only an icon is found by its label, the other by its text.
  buttons.find((button) => (button.ariaLabel ?? button.textContent) === name)?.click()
  expect(close).toHaveBeenCalledTimes(1)
})
