import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CornerButtons from './CornerButtons.vue'

test.each([
  ['the usual one', '', '200 * '],
  ['none', '0', ' + 0px'],
  ['30 pixels', '30px', ' + 30px'],
])('the distance of buttons from the bars can be %s', (_, btnBottom, distance) => {
  const page = mount(CornerButtons, { value: { bottomPosition: 4, btnBottom } })
  expect(page.querySelector<HTMLElement>('.corner-buttons')?.style.bottom).toContain(distance)
})
