/*
 * Checks the buttons and the cart number of a goods card in the category tab. The cart and the
 * session are shared by the tests, so those that log in also log out when they finish. `readAs`
 * completes each partial goods item with the defaults of `noGoods`.
 */
import { expect, onTestFinished, test } from 'vitest'
import { h, nextTick } from 'vue'
import { noGoods } from '@/features/goods/contract'
import { readAs } from '@/platform/json'
import { cart } from '@/services/cart'
import { beginLogin, endLogin } from '@/services/session'
import { mount } from '@tests/mount'
import { openScreen } from '@tests/openScreen'
import QuickGoodsCard from './QuickGoodsCard.vue'

// Only a customer who may buy and has no `popup_type` gets the choice of specification and the
// plus. The others get a single button for the cart.
test.each([
  ['may buy', { view_price: 1, is_member_by: 1 }, '枸杞子 选规格：枸杞子 增加：枸杞子'],
  ['may not buy', { view_price: 1, not_buy_msg: '无经营权限' }, '枸杞子 加入购物车：枸杞子'],
  ['lacks papers', { view_price: 1, is_member_by: 1, popup_type: 1 }, '枸杞子 加入购物车：枸杞子'],
])('a customer who %s has the right buttons in the category tab', (_, sale_control, buttons) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const goods = readAs({ sku_id: 7, goods_name: '枸杞子', sale_control }, noGoods)
  const page = mount(QuickGoodsCard, { goods })
  // Buttons without a label go by their text, like the first one, which shows the goods' name.
  const names = [...page.querySelectorAll('button')].map((each) => each.ariaLabel ?? each.textContent.trim())
  expect(names.join(' ')).toBe(buttons)
})

test('a card follows the number of its goods in the cart', async () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const goods = readAs({ sku_id: 7, sale_control: { view_price: 1, is_member_by: 1 } }, noGoods)
  const page = mount(QuickGoodsCard, { goods })
  const num = () => page.querySelector('.cart-steps__number')?.textContent.trim()
  // Two counts in turn show that the number follows later changes, too. The line of goods 6 must
  // not be counted, or 3 would read as 8.
  for (const count of [3, 12]) {
    cart.learn(
      [
        { cart_id: 1, sku_id: 6, num: 5 },
        { cart_id: 2, sku_id: 7, num: count },
      ],
      true,
    )
    // Vue renders the new number only after the current tick.
    await nextTick()
    expect(num()).toBe(String(count))
  }
})

test('a tap on the minus takes one of the goods out of the cart', async () => {
  const goods = readAs(
    { sku_id: 7, goods_name: '枸杞子', stock: 100, sale_control: { view_price: 1, is_member_by: 1 } },
    noGoods,
  )
  const { tap, sentTo } = openScreen(() => h(QuickGoodsCard, { goods }), '/pages/goods/category/category', {
    'cart/lists': { code: 0, data: [{ cart_id: 2, sku_id: 7, num: 3 }] },
    'cart/edit': { code: 0, data: 1 },
  })
  // The tap needs a line to reduce: with no minimum purchase, 3 becomes 2, which is sent as a
  // string along with the line's `cart_id`.
  cart.learn([{ cart_id: 2, sku_id: 7, num: 3 }], true)
  await tap('减少：枸杞子')
  await expect.poll(() => sentTo('cart/edit')).toMatchObject([{ cart_id: '2', num: '2' }])
})
