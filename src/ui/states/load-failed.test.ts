/*
 * Checks which buttons a failed load offers and where they lead. The first test only reads the
 * button texts for different props and kinds of screen. The others click, and compare the screen
 * that is then on top. They share the app's screen stack, so those that change it relaunch the
 * start screen when they finish.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { mount } from '@tests/mount'
import { push, relaunch, screenKey, topScreen } from '@/platform/screens'
import LoadFailed from './load-failed.vue'

// The patterns span the whole text, so an extra button fails the test too: a visitor gets only the
// login, and a tab gets no way back even after a refusal.
test.each([
  ['a lost answer', {}, {}, /^重试$/],
  ['a refusal', { refused: true }, {}, /^返回.+ 重试$/],
  ['a refusal on a tab, which has no way back', { refused: true }, { tab: true }, /^重试$/],
  ['a visitor', { refused: true, needsLogin: true }, {}, /^去登录$/],
])('after %s, the buttons that can help are there', (_, props, window, ways) => {
  const app = createApp(LoadFailed, props)
  // The component takes its screen from this key. The copy of the top screen differs only in
  // `window`, which here is the column of the table and not the browser's global.
  app.provide(screenKey, { ...topScreen.value, window })
  onTestFinished(() => app.unmount())
  const page = document.createElement('div')
  app.mount(page)
  const texts = [...page.querySelectorAll('button')].map(({ textContent }) => textContent.trim())
  expect(texts.join(' ')).toMatch(ways)
})

test.each([
  ['/pages/goods/list/list', '返回上一页'],
  [undefined, '返回首页'],
])('after a refusal above %s, the way back says where it leads, and does so', (below, name) => {
  // Without a screen below, `/gone` is the only one on the stack, so the way back has to lead to
  // the home screen. Otherwise `/gone` is pushed above the list.
  relaunch({ path: below ?? '/gone', query: {} })
  if (below) push({ path: '/gone', query: {} })
  const page = document.createElement('div')
  const app = createApp(LoadFailed, { refused: true, text: '活动已结束' })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    relaunch({ path: '/', query: {} })
  })
  const [back] = page.querySelectorAll('button')
  expect([page.querySelector('p')?.textContent, back?.textContent.trim()]).toEqual(['活动已结束', name])
  back?.click()
  expect(topScreen.value.path).toBe(below ?? '/pages/index/index/index')
})

test('after the login, a visitor comes back to the same record', () => {
  relaunch({ path: '/copyPage/order/detail/detail', query: { order_id: '7' } })
  const page = mount(LoadFailed, { needsLogin: true })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  page.querySelector('button')?.click()
  // The whole address, including its query, travels as one encoded parameter, or `order_id` would
  // be lost among the login's own parameters.
  expect(topScreen.value).toMatchObject({
    path: '/otherpages/login/login/login',
    query: { back: encodeURIComponent('/copyPage/order/detail/detail?order_id=7') },
  })
})
