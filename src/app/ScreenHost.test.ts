import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, markRaw, nextTick, ref, type Component } from 'vue'
import { relaunch, topScreen } from '@/platform/screens'
import ScreenHost from './ScreenHost.vue'

function open(view: Component) {
  relaunch({ path: '/a', query: {} })
  const screen = topScreen.value
  screen.view = markRaw(view)
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp(ScreenHost, { screen })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  return page
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  // Which jsdom lacks.
  Object.defineProperty(HTMLElement.prototype, 'innerText', {
    configurable: true,
    get(this: HTMLElement) {
      return this.textContent
    },
  })
  return () => void Reflect.deleteProperty(HTMLElement.prototype, 'innerText')
})

const isBroken = ref(false)
const Price = () => {
  if (isBroken.value) throw new Error('broken')
  return h('b', '￥8.00')
}

test('a screen that fails says so, and can be tried again', async () => {
  isBroken.value = true
  const page = open(Price)
  await expect.poll(() => page.textContent).toContain('页面出错了')
  isBroken.value = false
  page.querySelector('button')?.click()
  await nextTick()
  expect(page.textContent).toBe('￥8.00')
})

test('a screen stays if only a part of it fails', async () => {
  isBroken.value = true
  const page = open(() => h('div', [h('h2', '商品'), h(Price)]))
  await nextTick()
  await nextTick()
  expect(page.textContent).toBe('商品')
})
