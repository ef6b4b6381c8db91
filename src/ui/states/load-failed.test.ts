import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { screenKey, topScreen } from '@/platform/screens'
import LoadFailed from './load-failed.vue'

test.each([
  ['a lost answer', {}, {}, /^重试$/],
  ['a refusal', { refused: true }, {}, /^返回.+ 重试$/],
  ['a refusal on a tab, which has no way back', { refused: true }, { tab: true }, /^重试$/],
  ['a visitor', { refused: true, needsLogin: true }, {}, /^去登录$/],
])('after %s, the buttons that can help are there', (_, props, window, ways) => {
  const app = createApp(LoadFailed, props)
  app.provide(screenKey, { ...topScreen.value, window })
  onTestFinished(() => app.unmount())
  const page = document.createElement('div')
  app.mount(page)
  const texts = [...page.querySelectorAll('button')].map(({ textContent }) => textContent.trim())
  expect(texts.join(' ')).toMatch(ways)
})
