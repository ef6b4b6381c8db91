/*
 * Mounts the two kinds of cart rows, a single line and a package, and checks the prices, hints,
 * marks and ticks that the customer sees. Lines are built with readAs and noCartLine, so a test
 * names just the fields it is about. The rows get their data as props, and a press on the plus
 * button of a package comes back through onChange with the wanted number.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { noCartLine } from '@/features/cart/contract'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import CartLine from './CartLine.vue'
import CartPackage from './CartPackage.vue'

test('the price and the hints of a cart line follow its quantity, and a warning looks like one', async () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const special = { price: '10.00', discount_price: '8.00', promotion_label: 'discount', goods_limit: 20 }
  const line = readAs({ min_buy: 10, stock: 100, unit: '盒', ...special }, noCartLine)
  const num = ref(20)
  // num is read while rendering, so a new value hands a new line to the row that is already
  // mounted.
  const page = mount({ render: () => h(CartLine, { line: { ...line, num: num.value }, checked: true }) })
  const price = () => page.querySelector('.goods-price__main')?.textContent
  const hint = () => page.querySelector('.cart-item__tip')
  const isWarning = () => hint()?.classList.contains('cart-item__tip--broken')
  expect([price(), hint()?.textContent.trim(), isWarning()]).toEqual([
    '￥8.00',
    '提示：符合购买规则！',
    false,
  ])
  // 20 units are within goods_limit and cost 8.00. With 25, 5 units are beyond it and show 10.00,
  // and as 25 isn't a multiple of min_buy, the hint becomes a warning.
  num.value = 25
  await nextTick()
  expect([price(), hint()?.textContent.trim(), isWarning()]).toEqual([
    '￥10.00 x 5',
    '提示：当前起购量为10盒，必须为10的倍数购买！',
    true,
  ])
})

// The mark needs both fields to be there and to be zero; a single 1 takes it away, as a number or
// as a string.
test.each([
  [{ join_coupon: 0, join_manjian: 0 }, true],
  [{ join_coupon: '0', join_manjian: '1' }, false],
  [{ join_coupon: 1, join_manjian: 0 }, false],
  // The shop says nothing about them.
  [{}, false],
])('whether goods with %j are marked as the cheapest: %s', (joins, isMarked) => {
  const page = mount(CartLine, {
    line: readAs({ goods_name: '枸杞子', ...joins }, noCartLine),
    checked: true,
  })
  expect(page.querySelector('.cart-item__name--lowest') !== null).toBe(isMarked)
})

// A missing stock sets no limit, but a stock of 0 does.
test.each([
  [8, 8, false],
  [8, 3, true],
  [0, 1, false],
  [undefined, 50, true],
])('of a package with %s left, a customer who has %i can have one more: %s', (stock, num, canAdd) => {
  const change = vi.fn()
  const bundle = { cart_id: 1, bl_id: 2, bl_name: '药箱', bl_price: '9.00', num, stock, bundlingGoods: [] }
  const page = mount(CartPackage, { bundle, checked: true, onChange: change })
  page.querySelector<HTMLElement>('[aria-label=增加]')?.click()
  expect(change.mock.calls).toEqual(canAdd ? [[bundle, num + 1]] : [])
})

test.each([true, false])('a package and a line show whether they are to be ordered: %s', (checked) => {
  const bundle = { cart_id: 1, bl_id: 2, bl_name: '药箱', bl_price: '9.00', num: 1, bundlingGoods: [] }
  const shown = [
    mount(CartPackage, { bundle, checked }),
    mount(CartLine, { line: readAs({ goods_name: '枸杞子' }, noCartLine), checked }),
  ].map((page) => page.querySelector<HTMLInputElement>('[type=checkbox]')?.checked)
  expect(shown).toEqual([checked, checked])
})
