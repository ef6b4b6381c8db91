/*
 * Taps the keys of the sheet for an amount and checks the text it shows and what it hands to
 * `onClose`. Confirming passes the amount as a string, closing passes nothing, and an amount of
 * zero keeps the sheet open with a notice.
 */
import { h, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import AmountSheet from './AmountSheet.vue'

// In the first row the 5 replaces the leading 0, so 0, 5, 0 give 50. In the second, 120 loses two
// digits and 1 is left.
test.each([
  ['0 5 0 充值', '50元 售价50元', '50'],
  ['1 2 0 删除 删除 充值', '1元 售价1元', '1'],
  ['1 2 0 关闭', '120元 售价120元', undefined],
])('a customer who taps %s reads "%s", and pays %s', async (taps, text, amount) => {
  const close = vi.fn()
  const page = mount(AmountSheet, { show: true, onClose: close })
  await nextTick()
  for (const name of taps.split(' ')) {
    // Keys without a readable text are found by their label, the others by what they say.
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

test('a customer who only taps 0 is asked for an amount', async () => {
  // The notice is shared state, so an old title is emptied first and can't pass for the new one.
  notice.title = ''
  const close = vi.fn()
  const { tap } = openScreen(
    () => h(AmountSheet, { show: true, onClose: close }),
    '/otherpages/recharge/list/list',
    {},
  )
  for (const key of ['0', '0', '充值']) await tap(key)
  expect([notice.title, close.mock.calls]).toEqual(['请输入充值金额', []])
})
