import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import JoinNumInput from './join-num-input.vue'

test.each([
  [0, false],
  [1, true],
  [2, false],
])('with %d packages in stock, it is %s that the customer has as many as possible', (max, isMost) => {
  const page = document.createElement('div')
  const app = createApp(JoinNumInput, { max, modelValue: 1 })
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.querySelector<HTMLButtonElement>('[aria-label=增加]')?.disabled).toBe(isMost)
})
