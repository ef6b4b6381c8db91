/*
 * Mounts a single line of a customer’s cart and checks its purchase rule, its price and its stock.
 * `show` passes the few fields that matter to a case through `readAs`, with `noCartLine` as the
 * model of a whole line.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import CustomerLine from './CustomerLine.vue'

function show(sent: object) {
  return mount(CustomerLine, { line: readAs({ goods_name: '板蓝根颗粒', ...sent }, noCartLine) })
}

// With pairs as the smallest amount, 4 is a multiple of 2 and passes, while 5 is enough but leaves
// one over.
test.each([
  [4, '提示：符合购买规则！', 0],
  [5, '提示：当前起购量为2盒，必须为2的倍数购买！', 1],
])('a salesman sees whether %i of goods that are sold in pairs can be ordered', (num, text, warnings) => {
  const page = show({ num, min_buy: 2, unit: '盒', stock: 50 })
  expect(page.textContent).toContain(text)
  expect(page.querySelectorAll('.cart-item__tip--broken')).toHaveLength(warnings)
})

test.each([
  ['a reduced price is', '8.00', { promotion_label: 'seckill', promotion_type: 1, is_discount: 1 }, 1],
  ['the usual price isn’t', '10.00', {}, 0],
])('%s marked as a discount', (_, price, terms, marks) => {
  const page = show({ num: 2, stock: 50, price: '10.00', discount_price: price, ...terms })
  expect(page.textContent).toContain(`￥${price}`)
  expect(page.querySelectorAll('img[alt=折扣]')).toHaveLength(marks)
})

test('a line in a customer’s cart shows the stock of its own size, even if only others are left', () => {
  // Here `stock` is 0 and `goods_stock` is 20; the line must show the former.
  expect(show({ stock: 0, goods_stock: 20 }).textContent).toContain('库存：0')
})
