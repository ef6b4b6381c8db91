import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import CornerButtons from './CornerButtons.vue'

test.each([
  ['the usual one', '', '200 * '],
  ['none', '0', ' + 0px'],
  ['30 pixels', '30px', ' + 30px'],
])('the distance of buttons from the bars can be %s', (_, btnBottom, distance) => {
  const page = document.createElement('div')
  const app = createApp(CornerButtons, { value: { bottomPosition: 4, btnBottom } })
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.querySelector<HTMLElement>('.corner-buttons')?.style.bottom).toContain(distance)
})
