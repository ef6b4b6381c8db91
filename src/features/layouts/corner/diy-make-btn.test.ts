/*
 * Checks that each call button has its own label and dials its own number.
 */
import { expect, test } from 'vitest'
import { left } from '@tests/left'
import { mount } from '@tests/mount'
import { blockSettings } from '@/features/layouts/settings'
import { readAs } from '@/platform/json'
import DiyMakeBtn from './diy-make-btn.vue'

test('each of several buttons dials its own number', () => {
  // Collects the addresses for which the page would be left.
  const dialled = left()
  const list = ['400-000-0001', '400-000-0002'].map((tel) => ({ imageUrl: 'upload/a.png', tel }))
  const page = mount(DiyMakeBtn, { value: readAs({ bottomPosition: 4, list }, blockSettings.MakeTel) })
  const buttons = [...page.querySelectorAll('button')]
  for (const button of buttons) button.click()
  // The label keeps the number as the staff wrote it, while the dialled address drops its dashes.
  expect(buttons.map(({ ariaLabel }) => ariaLabel)).toEqual(list.map(({ tel }) => `拨打电话 ${tel}`))
  expect(dialled).toEqual(['tel:4000000001', 'tel:4000000002'])
})
