import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import AmountSheet from './AmountSheet.vue'

test.each([
  ['0 5 0 充值', '50元 售价50元', '50'],
  ['1 2 0 删除 删除 充值', '1元 售价1元', '1'],
  ['1 2 0 关闭', '120元 售价120元', undefined],
])('a customer who taps %s reads "%s", and pays %s', async (taps, text, amount) => {
  const close = vi.fn()
  const page = mount(AmountSheet, { show: true, onClose: close })
  await nextTick()
  for (const name of taps.split(' ')) {
    const button = [...page.querySelectorAll('button')].find(
      (each) => (each.ariaLabel ?? each.textContent.trim()) === name,
    )
    button?.click()
    await nextTick()
  }
  const lines = [...page.querySelectorAll('p')].map(({ textContent }) => textContent.trim())
  expect(lines.join(' ')).toBe(text)
  expect(close.mock.calls).toEqual(amount ? [[amount]] : [[]])
})
