/*
 * Checks the cart button on its own: its words and grey look for what a customer may do, and its
 * badge for what the cart holds. The tests log in first and out again at the end.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { cart } from '@/services/cart'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import GoodsAddCartBtn from './goods-add-cart-btn.vue'

// Only the wait for approval changes the words and the colour; a missing licence leaves the button
// as it is for a buyer.
test.each([
  ['may buy', { view_price: 1, is_member_by: 1 }, '加入购物车', false],
  ['waits for approval', { not_buy_msg: '资质审核中' }, '资质审核中', true],
  // A tap gives the reason.
  ['has no licence for the goods', { not_buy_msg: '无经营权限' }, '加入购物车', false],
])('for a customer who %s, the cart button looks like it', (_, sale_control, text, isGrey) => {
  beginLogin('a customer')
  const item = readAs({ sku_id: 7, goods_name: '枸杞子', sale_control }, noGoods)
  const page = document.createElement('div')
  const app = createApp(GoodsAddCartBtn, { item, arrange: 'column' })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    endLogin()
  })
  expect(page.textContent.trim()).toBe(text)
  expect(page.querySelector('.cart-button--grey') !== null).toBe(isGrey)
})

test('the number on the cart button follows the cart', async () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const page = mount(GoodsAddCartBtn, { item: readAs({ sku_id: 7 }, noGoods) })
  const numbers = []
  for (const num of [1, 12]) {
    // The row with 5 of another `sku_id` must not count: the badge has to show 1, then 12.
    const rows = [
      { cart_id: 1, sku_id: 8, num: 5 },
      { cart_id: 2, sku_id: 7, num },
    ]
    vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, data: rows })))
    await cart.updateCart()
    // Vue updates the page asynchronously, so the badge is read only after the next tick.
    await nextTick()
    numbers.push(page.querySelector('.badge')?.textContent)
  }
  expect(numbers).toEqual(['1', '12'])
})
