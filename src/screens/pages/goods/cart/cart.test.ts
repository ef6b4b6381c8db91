/*
 * Opens the cart without a login, then logs in while it is open, and checks that it loads the
 * member's goods without being opened again.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { beginLogin, dropLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Cart from './cart.vue'

test('a visitor who logs in from the cart finds the member’s goods in it', async () => {
  const line = { cart_id: 1, sku_id: 11, goods_name: '枸杞子', price: '8.00', stock: 100, num: 2 }
  const asVisitor = {
    setup() {
      // The login is dropped in the setup of the parent, which runs before that of the cart, so
      // the cart begins as a visitor's.
      dropLogin()
      return () => h(Cart)
    },
  }
  const { shows, text } = openScreen(asVisitor, '/pages/goods/cart/cart', {
    'cart/goodslists': { code: 0, data: [line], bundling: [] },
    'cart/lists': [line],
    'cart/count': { code: 0, data: 2 },
    'Cart/calculate': { order: { goods_money: '16.00' } },
  })
  await shows('去登录')
  beginLogin('token')
  await shows('枸杞子')
  expect(text()).not.toContain('去登录')
})
