/*
 * Mounts the goods card and checks its picture, commissions, price and cart button against the
 * user's login and rights. The session and the notice are shared state, so the tests that depend
 * on them set them before and reset them afterwards. One test keeps a mounted card through a login
 * to make sure that it follows the session without being mounted again.
 */
import { expect, onTestFinished, test } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import GoodsListItem from './goods-list-item.vue'

// The image of the specification goes first, and that of the goods fills in when it is missing.
test.each([
  ['its specification', { sku_image: 'upload/large.jpg', goods_image: 'upload/small.jpg' }, 'large'],
  ['its goods, if the specification has none', { goods_image: 'upload/small.jpg' }, 'small'],
])('a goods card shows the picture of %s', (_, pictures, shown) => {
  const page = mount(GoodsListItem, { goods: readAs(pictures, noGoods) })
  expect(page.querySelector('img')?.src).toContain(shown)
})

// Only level 3 spells out the amounts, one for each promotion type; levels 1 and 2 get just the
// words for the details.
test.each([
  [1, '提成详情'],
  [2, '提成详情'],
  [3, '特价提成：0.19普通提成：0.11组合提成：0.30'],
])('a salesman of level %i reads about commissions: %s', (salesman_level, text) => {
  beginLogin('a salesman')
  onTestFinished(endLogin)
  const salesman_commission = [
    { promotion_type: 2, salesman_commission: '0.19' },
    { promotion_type: 0, salesman_commission: '0.11' },
    { promotion_type: 3, salesman_commission: '0.30' },
  ]
  const goods = readAs({ goods_name: '枸杞子', salesman_level, salesman_commission }, noGoods)
  const page = mount(GoodsListItem, { goods, showCommission: true, addCart: false })
  // The texts of the parts found are joined with a bar, and no expected text has one, so just one
  // of the two parts may appear.
  const parts = [...page.querySelectorAll('.goods-commissions, .goods-sales')]
  expect(parts.map(({ textContent }) => textContent.replace(/\s/g, '')).join('|')).toBe(text)
})

// A customer without the right to buy sees words in place of the price; the button turns grey only
// while approval is pending, and a visitor gets no button at all.
test.each([
  ['may buy', 'a customer', { view_price: 1, is_member_by: 1 }, '￥8.00', '加入购物车：枸杞子'],
  ['may only look', 'a customer', { view_price: 1 }, '￥暂无权限-', '加入购物车：枸杞子'],
  [
    'waits for approval',
    'a customer',
    { not_buy_msg: '资质审核中' },
    '￥资质审核中',
    '资质审核中：枸杞子 grey',
  ],
  ['hasn’t logged in', '', { view_price: 1, is_member_by: 1 }, '￥登录可见', undefined],
])(
  'the card of goods shows a user who %s the right price and button',
  (_, user, sale_control, price, name) => {
    if (user) beginLogin(user)
    else endLogin()
    onTestFinished(endLogin)
    const goods = readAs({ goods_name: '枸杞子', price: '8.00', sale_control }, noGoods)
    const page = mount(GoodsListItem, { goods })
    expect(page.querySelector('strong')?.textContent).toBe(price)
    const button = page.querySelector('.cart-button')
    // Without a button the left side is null, so the `undefined` in the visitor's row has to
    // become null as well.
    expect(button && button.ariaLabel + (button.matches('.cart-button--grey') ? ' grey' : '')).toBe(
      name ?? null,
    )
  },
)

test.each([
  [true, '加入购物车'],
  [false, ''],
])(
  'a card with its picture above the text (%s) has room for the button’s words: “%s”',
  (upDownLayout, text) => {
    beginLogin('a customer')
    onTestFinished(endLogin)
    const goods = readAs({ goods_name: '枸杞子', sale_control: { view_price: 1, is_member_by: 1 } }, noGoods)
    const page = mount(GoodsListItem, { goods, upDownLayout })
    expect(page.querySelector('.cart-button')?.textContent.trim()).toBe(text)
  },
)

test('a card that a visitor has seen has its tags, price and cart button after the login', async () => {
  endLogin()
  onTestFinished(endLogin)
  const sale_control = { view_price: 1, is_member_by: 1 }
  const goods = readAs({ price: '8.00', promotion_label: 'discount', sale_control }, noGoods)
  const page = mount(GoodsListItem, { goods })
  const parts = () =>
    ['.goods-label', 'strong', '.cart-button'].map((part) => page.querySelector(part)?.textContent.trim())
  // Here `undefined` means that the element isn't there, while the '' after the login is a button
  // without words.
  expect(parts()).toEqual([undefined, '￥登录可见', undefined])
  beginLogin('a customer')
  await nextTick()
  expect(parts()).toEqual(['特价', '￥8.00', ''])
})

test('a customer who may not buy reads why after a tap on the cart button', async () => {
  beginLogin('a customer')
  onTestFinished(() => {
    endLogin()
    notice.title = ''
  })
  notice.title = ''
  const sale_control = { view_price: 1, not_buy_msg: '资质审核中' }
  const page = mount(GoodsListItem, { goods: readAs({ goods_name: '枸杞子', sale_control }, noGoods) })
  page.querySelector<HTMLElement>('.cart-button')?.click()
  // The reason may appear some time after the tap, so the test polls for it.
  await expect.poll(() => notice.title).toBe('资质审核中')
})
