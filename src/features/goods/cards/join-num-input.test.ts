/*
 * Mounts the quantity input at 1: the button 增加 is disabled at the maximum 1, but not at 0 or 2.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import JoinNumInput from './join-num-input.vue'

test.each([
  [0, false],
  [1, true],
  [2, false],
])('with %d packages in stock, it is %s that the customer has as many as possible', (max, isMost) => {
  const page = mount(JoinNumInput, { max, modelValue: 1 })
  expect(page.querySelector<HTMLButtonElement>('[aria-label=增加]')?.disabled).toBe(isMost)
})
