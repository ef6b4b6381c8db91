import { expect, onTestFinished, test } from 'vitest'
import { createApp } from 'vue'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import GoodsAddCartBtn from './goods-add-cart-btn.vue'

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
