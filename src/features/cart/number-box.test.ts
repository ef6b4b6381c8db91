/*
 * These tests drive the quantity box through its two step buttons and through the popup for typing
 * a number. They read the outcome from the change callback, so the value that was passed in stays
 * as it was between clicks.
 */
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import { notice } from '@/platform/dialogs/dialogs'
import NumberBox from './number-box.vue'

// At 10 the minimum is reached, and at 45 the stock. A step down from 45 goes to the pack boundary
// 40, not to 35.
test.each([
  [10, '减少', [20]],
  [20, '', [30, 10]],
  [45, '增加', [40]],
])('with %i of 45 in packs of 10, “%s” looks unavailable', (value, ended, offered) => {
  const change = vi.fn()
  const page = mount(NumberBox, { value, rules: { goods: { stock: 45 }, minBuy: 10 }, onChange: change })
  const steps = [...page.querySelectorAll<HTMLElement>('[aria-label=增加], [aria-label=减少]')]
  const grey = steps.filter(({ className }) => className.includes('number-box__end'))
  expect(grey.map(({ ariaLabel }) => ariaLabel).join()).toBe(ended)
  for (const step of steps) step.click()
  // Clicks follow document order, with the increase first: hence 30 before 10. The greyed button
  // is clicked too and must report nothing.
  expect(change.mock.calls.flat()).toEqual(offered)
})

// 39 falls back to three packs, and 900 is cut to the stock of 45, though that is no multiple of
// 10.
test.each([
  [30, 30],
  // Only whole packs are sold, and the rest of the stock.
  [39, 30],
  [900, 45],
])('a customer who types %s over 20 of 45 in packs of 10 gets %s', async (typed, wanted) => {
  const change = vi.fn()
  const page = mount(NumberBox, { value: 20, rules: { goods: { stock: 45 }, minBuy: 10 }, onChange: change })
  page.querySelector<HTMLElement>('.number-box__value')?.click()
  await expect.poll(() => openPopups()[0]?.props, { timeout: 20_000 }).toMatchObject({ quantity: 20 })
  openPopups()[0]?.close(typed)
  await expect.poll(() => change.mock.calls.flat()).toEqual([wanted])
})

test('a customer who types a fraction keeps the present quantity, and reads why', async () => {
  const change = vi.fn()
  // The notice is shared between tests, so an earlier title could otherwise satisfy the poll
  // below.
  notice.title = ''
  const rules = { goods: { stock: 45, unit: '盒' }, maxBuy: 0, minBuy: 0 }
  const page = mount(NumberBox, { value: 3, rules, onChange: change })
  page.querySelector<HTMLElement>('.number-box__value')?.click()
  await expect.poll(() => openPopups().length, { timeout: 20_000 }).toBe(1)
  openPopups()[0]?.close(1.5)
  // Once the message is there the typed value has been handled, so a missing change means a
  // refusal.
  await expect.poll(() => notice.title).toBe('购买数量须为整数')
  expect(change).not.toHaveBeenCalled()
})
