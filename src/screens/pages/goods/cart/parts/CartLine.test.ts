import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import CartLine from './CartLine.vue'

test.each([
  [20, '提示：符合购买规则！', false],
  [25, '提示：当前起购量为10盒，必须为10的倍数购买！', true],
])(
  'the hint for %i units of goods in packs of 10 looks like a warning only if it is one',
  (num, text, isBroken) => {
    beginLogin('a customer')
    const line = readAs({ num, min_buy: 10, stock: 100, unit: '盒', price: '5.00' }, noCartLine)
    const page = document.createElement('div')
    const app = createApp(CartLine, { line, checked: true })
    app.mount(page)
    onTestFinished(() => {
      app.unmount()
      endLogin()
    })
    const hint = page.querySelector('.cart-item__tip')
    expect(hint?.textContent.trim()).toBe(text)
    expect(hint?.classList.contains('cart-item__tip--broken')).toBe(isBroken)
  },
)
