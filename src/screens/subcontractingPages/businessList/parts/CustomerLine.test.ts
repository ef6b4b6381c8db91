import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import CustomerLine from './CustomerLine.vue'

test.each([
  [4, '提示：符合购买规则！', 0],
  [5, '提示：当前起购量为2盒，必须为2的倍数购买！', 1],
])('a salesman sees whether %i of goods that are sold in pairs can be ordered', (num, text, warnings) => {
  const line = readAs({ goods_name: '板蓝根颗粒', num, min_buy: 2, unit: '盒', stock: 50 }, noCartLine)
  const page = document.createElement('div')
  const app = createApp(CustomerLine, { line })
  app.mount(page)
  onTestFinished(() => app.unmount())
  expect(page.textContent).toContain(text)
  expect(page.querySelectorAll('.cart-item__tip--broken')).toHaveLength(warnings)
})
