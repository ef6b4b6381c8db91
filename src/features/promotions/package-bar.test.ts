/*
 * Mounts the bar in three states and checks that its button is enabled only if the package is
 * neither disabled nor busy.
 */
import { createApp } from 'vue'
import { expect, test } from 'vitest'
import PackageBar from './package-bar.vue'

test.each([
  ['is on offer', {}, true],
  ['is short of goods', { disabled: true }, false],
  ['goes into the cart just now', { busy: true }, false],
])('the button below a package that %s shows whether it can be added', (_, state, isEnabled) => {
  const page = document.createElement('div')
  // `state` is spread last, so a row's `disabled: true` replaces the false before it.
  const app = createApp(PackageBar, { price: '￥29.90', button: '加入购物车', disabled: false, ...state })
  app.mount(page)
  const button = page.querySelector('button')
  app.unmount()
  expect(button?.disabled).toBe(!isEnabled)
})
