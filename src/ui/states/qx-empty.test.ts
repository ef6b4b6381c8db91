/*
 * Mounts the placeholder for missing content with different props, then compares its texts and the
 * screen that its button opens.
 */
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { relaunch, topScreen } from '@/platform/screens'
import QxEmpty from './qx-empty.vue'

const home = '/pages/index/index/index'
const orders = '/pages/order/list/list'

// The last row sets both ways of getting a button: `emptyBtn` wins over `isIndex`, in text and in
// target.
test.each([
  [{}, ['暂无数据'], undefined],
  [{ text: '暂无收藏', isIndex: true }, ['暂无收藏', '去逛逛'], home],
  [{ text: '暂无账单', emptyBtn: { text: '查看订单', url: orders } }, ['暂无账单', '查看订单'], orders],
  [{ isIndex: true, emptyBtn: { text: '查看订单', url: orders } }, ['暂无数据', '查看订单'], orders],
])('in the place of what is missing, %o shows %o, and leads to %s', (props, texts, leads) => {
  relaunch({ path: '/a', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const page = mount(QxEmpty, props)
  expect([...page.querySelectorAll('p, button')].map(({ textContent }) => textContent.trim())).toEqual(texts)
  // The first row has no button, so nothing is clicked and the path has to stay `/a`.
  page.querySelector('button')?.click()
  expect(topScreen.value.path).toBe(leads ?? '/a')
})
