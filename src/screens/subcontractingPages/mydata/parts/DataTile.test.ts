/*
 * Checks that a tile writes out zero, given as a number or as text, instead of leaving it blank.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import DataTile from './DataTile.vue'

test.each([0, '0.00', 13])(
  'a salesman reads the number %s, even if there are no such customers',
  (number) => {
    const page = mount(DataTile, { icon: 'people', name: '在线客户量', number })
    expect(page.querySelector('strong')?.textContent).toBe(String(number))
  },
)
