import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import CartLine from './CartLine.vue'

test('the price and the hints of a cart line follow its quantity, and a warning looks like one', async () => {
  beginLogin('a customer')
  const special = { price: '10.00', discount_price: '8.00', promotion_label: 'discount', goods_limit: 20 }
  const line = readAs({ min_buy: 10, stock: 100, unit: '盒', ...special }, noCartLine)
  const num = ref(20)
  const page = document.createElement('div')
  const app = createApp({ render: () => h(CartLine, { line: { ...line, num: num.value }, checked: true }) })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    endLogin()
  })
  const price = () => page.querySelector('.goods-price__main')?.textContent
  const hint = () => page.querySelector('.cart-item__tip')
  const isWarning = () => hint()?.classList.contains('cart-item__tip--broken')
  expect([price(), hint()?.textContent.trim(), isWarning()]).toEqual([
    '￥8.00',
    '提示：符合购买规则！',
    false,
  ])
  num.value = 25
  await nextTick()
  expect([price(), hint()?.textContent.trim(), isWarning()]).toEqual([
    '￥10.00 x 5',
    '提示：当前起购量为10盒，必须为10的倍数购买！',
    true,
  ])
})
