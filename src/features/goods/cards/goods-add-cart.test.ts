/*
 * Mounts the panel for putting goods into the cart and checks what the customer reads and may
 * press there. The tests cover the hint about a limited special price, the words and state of the
 * button, the lock while a request is running, and the heading with the least quantity.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import GoodsAddCart from './goods-add-cart.vue'

test('the hint about a special price follows the quantity that the customer chooses for the cart', async () => {
  beginLogin('a customer')
  const goods = readAs(
    {
      sku_id: 7,
      stock: 100,
      price: '10.00',
      discount_price: '8.00',
      promotion_label: 'discount',
      promotion_info: { goods_limit: 2 },
    },
    noGoods,
  )
  const page = mount(GoodsAddCart, { show: true, goods })
  onTestFinished(() => endLogin())
  await nextTick()
  const hints = () => [...page.querySelectorAll('.goods-message li')].map(({ textContent }) => textContent)
  const shown = [hints()]
  // The quantities are 1, 2 and 3. With a limit of 2, one more is left at first, then the hint is
  // gone, and at last 3 splits into 2 at 8.00 and 1 at 10.00.
  for (let taps = 0; taps < 2; taps++) {
    page.querySelector<HTMLElement>('[aria-label=增加]')?.click()
    await nextTick()
    shown.push(hints())
  }
  expect(shown).toEqual([
    ['提示：您还可购买1，超出部分恢复原价'],
    [],
    ['提示：您已超过限购数量2，超出部分恢复原价', '原价：￥10.00 x 1 特价：￥8.00 x 2'],
  ])
})

// Loading disables the button but keeps its words, while sold-out stock or a missing permission
// puts the reason on it.
test.each([
  ['in stock', { stock: 5 }, false, '加入购物车', false],
  ['still loading in another size', { stock: 5 }, true, '加入购物车', true],
  ['sold out', { stock: 0 }, false, '库存不足', true],
  ['not for this customer', { sale_control: { not_buy_msg: '经营权限不够' } }, false, '经营权限不够', true],
])('the button for goods that are %s says so', (_, fields, isLoading, text, isDisabled) => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  const page = mount(GoodsAddCart, {
    show: true,
    goods: readAs({ sku_id: 7, ...fields }, noGoods),
    isLoading,
  })
  const button = page.querySelector<HTMLButtonElement>('.add-cart__foot .button')
  expect([button?.textContent.trim(), button?.disabled]).toEqual([text, isDisabled])
})

test('while the goods are on their way into the cart, their quantity can’t be changed', async () => {
  beginLogin('a customer')
  onTestFinished(endLogin)
  // The promise below runs its function at once, so the real `refuse` has replaced this empty one
  // before the click.
  let refuse = () => {}
  const answer = new Promise<Response>((resolve) => {
    refuse = () => resolve(Response.json({ code: -1, message: '系统繁忙' }))
  })
  // Only the request to add goods waits for `refuse`; the others are answered at once with an
  // empty list.
  vi.stubGlobal('fetch', (address: string) =>
    address.includes('/cart/add') ? answer : Promise.resolve(Response.json({ code: 0, data: [] })),
  )
  const page = mount(GoodsAddCart, { show: true, goods: readAs({ sku_id: 7, stock: 5 }, noGoods) })
  const button = page.querySelector<HTMLButtonElement>('.add-cart__foot .button')
  // jsdom has no `inert`, so Vue writes it as a text.
  const state = () => [
    ...['body', 'quantity'].map((part) => page.querySelector(`.add-cart__${part}`)?.getAttribute('inert')),
    button?.disabled,
    button?.ariaBusy,
  ]
  expect(state()).toEqual(['false', 'false', false, 'false'])
  button?.click()
  await expect.poll(state).toEqual(['true', 'true', true, 'true'])
  // A refused request must unlock the panel too, so that the customer can try again.
  refuse()
  await expect.poll(state).toEqual(['false', 'false', false, 'false'])
})

test.each([
  [1, '购买数量'],
  [2, '购买数量（2盒起售）'],
])('goods that are sold from %i on say so if that is more than one', (min_buy, heading) => {
  const page = mount(GoodsAddCart, { show: true, goods: readAs({ stock: 5, unit: '盒', min_buy }, noGoods) })
  expect(page.querySelector('.add-cart__quantity h3')?.textContent).toBe(heading)
})
