/*
 * Mounts a tile and compares its text with its progress bar. 540.00 of 1,080.00 gives 50 despite
 * the comma; 23 of 20 stops at 100 in the bar, while the text keeps 23/20.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import TargetTile from './TargetTile.vue'

test.each([
  ['5', '20', '¥', '¥5/¥20', '25'],
  ['20', '20', undefined, '20/20', '100'],
  ['540.00', '1,080.00', '¥', '¥540.00/¥1,080.00', '50'],
  ['23', '20', undefined, '23/20', '100'],
])('%s of %s is a part of the whole', (fulfil_num, value, sign, text, percent) => {
  const target = { task_id: 1, type_name: '月度订单', fulfil_num, value }
  const page = mount(TargetTile, { target, sign })
  expect(page.textContent.trim()).toBe(`月度订单${text}`)
  expect(page.querySelector('[role=progressbar]')?.ariaValueNow).toBe(percent)
})
