import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { openPopups } from '@tests/openPopups'
import NumberBox from './number-box.vue'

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
  expect(change.mock.calls.flat()).toEqual(offered)
})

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
