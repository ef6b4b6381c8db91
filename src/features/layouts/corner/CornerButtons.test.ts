/*
 * Checks where the corner buttons are placed, by the inline style of their container.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import CornerButtons from './CornerButtons.vue'

// An empty setting means the usual distance, whereas "0" is a distance of its own and must not be
// taken for unset.
test.each([
  ['the usual one', '', '200 * '],
  ['none', '0', ' + 0px'],
  ['30 pixels', '30px', ' + 30px'],
])('the distance of buttons from the bars can be %s', (_, btnBottom, distance) => {
  const page = mount(CornerButtons, { value: { bottomPosition: 4, btnBottom } })
  expect(page.querySelector<HTMLElement>('.corner-buttons')?.style.bottom).toContain(distance)
})

test.each([
  [1, 'top', 'left'],
  [2, 'top', 'right'],
  [3, 'bottom', 'left'],
  [4, 'bottom', 'right'],
])('buttons in corner %i are at the %s %s', (bottomPosition, ...edges) => {
  const page = mount(CornerButtons, { value: { bottomPosition, btnBottom: '' } })
  const style = page.querySelector<HTMLElement>('.corner-buttons')?.style
  // Lists the edges that have a value, so a third edge set by mistake fails as well.
  expect(['top', 'bottom', 'left', 'right'].filter((edge) => style?.getPropertyValue(edge))).toEqual(edges)
})
