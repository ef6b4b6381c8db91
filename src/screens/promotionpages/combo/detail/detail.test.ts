/*
 * Covers the screen of a package sold at one price: what it shows, when it can be bought, and how
 * it gets into the cart. Adding takes two requests, first for the cart's contents and then for the
 * new number, and the button has to stay locked throughout.
 */
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import ComboDetail from './detail.vue'

const allowed = { view_price: 1, is_member_by: 1 }
/**
 * A package takes two pieces and two are in stock, just enough for one. Two at 11.09 also make the
 * package price of 22.18. With a stock of 1, the package is short.
 */
const goods = {
  sku_name: '热敷贴',
  price: '12.60',
  promotion_price: '11.09',
  num: 2,
  stock: 2,
  sale_control: allowed,
}
const combo = { bl_name: '家庭药箱', bl_price: '22.18', sale_control: allowed, bundling_goods: [goods] }

test.each([
  // The shop's code doesn't matter, as long as it sends the package.
  ['can be bought', { code: -1, data: combo }, '￥22.18', '加入购物车', true],
  ['is short of goods', { ...combo, bundling_goods: [{ ...goods, stock: 1 }] }, '￥22.18', '库存不足', false],
  [
    'may not be bought',
    { ...combo, sale_control: { view_price: 0, is_member_by: 0, not_buy_msg: '资质审核中' } },
    '￥资质审核中',
    '资质审核中',
    false,
  ],
])('a package that %s says so', async (_, answer, price, name, isEnabled) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { shows, control } = openScreen(ComboDetail, '/promotionpages/combo/detail/detail?bl_id=1', {
    'bundling/detail': answer,
  })
  // The goods keep their own price even where the package's price gives way to the reason for not
  // selling it.
  await shows('家庭药箱 热敷贴 ￥11.09')
  await shows(`数量：2 套餐价：${price} ${name}`)
  expect((await control(name)).matches(':disabled')).toBe(!isEnabled)
})

test('a customer adds one more of the package to those in the cart', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { tap, sentTo } = openScreen(ComboDetail, '/promotionpages/combo/detail/detail?bl_id=4', {
    'bundling/detail': combo,
    'cart/goodslists': { code: 0, data: [], bundling: [{ bl_id: 4, num: 2 }] },
    'Cart/editBundling': { code: 0, data: 1 },
  })
  await tap('加入购物车')
  // The cart holds two of package 4, so the request must set the number to 3 rather than add a 1.
  await expect.poll(() => sentTo('Cart/editBundling')).toMatchObject([{ id: '4', num: '3' }])
})

test('while a package is being added to the cart, it can’t be added a second time', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  // The Promise below runs its function at once, so `answer` is already the real resolver when the
  // button is tapped.
  let answer: (data: object) => void = () => undefined
  const { tap, control } = openScreen(ComboDetail, '/promotionpages/combo/detail/detail?bl_id=5', {
    'bundling/detail': combo,
    'cart/goodslists': new Promise<object>((resolve) => (answer = resolve)),
  })
  const add = await control('加入购物车')
  await tap('加入购物车')
  await expect.poll(() => add.matches(':disabled')).toBe(true)
  // A refusal has to unlock the button as well, or the customer couldn't try again.
  answer({ code: -1, message: '活动太火爆' })
  await expect.poll(() => add.matches(':disabled')).toBe(false)
})
