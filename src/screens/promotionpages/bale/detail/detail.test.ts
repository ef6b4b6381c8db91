/*
 * Plays a customer on the bale screen: adding goods, logging in on the way to the order, and
 * looking into the cart. Each test gives openScreen an address and the answers by route, then
 * works through the helpers it gets back. The shared `bale` is spread into each answer, so a test
 * can set its own number or ids without touching the others.
 */
import { expect, test } from 'vitest'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import BaleDetail from './detail.vue'

/**
 * 90,000 seconds are 25 hours, so the countdown stays at 01天 while the tests run.
 */
const bale = { status: 1, price: '29.90', num: 3, end_time: Date.now() / 1000 + 90_000 }
const pads = { goods_id: 5, sku_id: 50, goods_name: '热敷贴', price: '12.60', stock: 9 }

test.each([
  ['text', '5,7'],
  ['list', [5, 7]],
])('a bale offers its goods, whose ids the shop sends as a %s', async (_, goods_ids) => {
  const { shows, sentTo, tap, control } = openScreen(BaleDetail, '/promotionpages/bale/detail/detail?id=1', {
    'bale/detail': { ...bale, goods_ids },
    'goodssku/page': { count: 1, page_count: 1, list: [pads] },
  })
  await shows('以下商品29.90元任选3件 距离结束还剩 01天')
  await shows('热敷贴')
  expect(sentTo('goodssku/page')).toMatchObject([{ goods_id_arr: '5,7' }])
  const order = await control('立即下单')
  // Three pieces cost 29.90 together, and pieces beyond a full set cost 12.60 each: the fourth
  // makes 42.50, the sixth 59.80. Ordering is possible at full sets only.
  for (const [sum, canOrder] of [
    ['￥12.60', false],
    ['￥25.20', false],
    ['￥29.90', true],
    ['￥42.50', false],
    ['￥55.10', false],
    ['￥59.80', true],
  ] as const) {
    await tap('增加：热敷贴')
    await shows(`${sum} 29.90元任选3件`)
    expect(order.matches(':disabled')).toBe(!canOrder)
  }
})

test('a visitor can fill a bale, and gets back to it after the login', async () => {
  const address = '/promotionpages/bale/detail/detail?id=1'
  const { shows, tap, comeBack } = openScreen(BaleDetail, address, {
    'bale/detail': { ...bale, num: 1, goods_ids: '5' },
    'goodssku/page': { count: 1, page_count: 1, list: [pads] },
  })
  endLogin()
  comeBack()
  await tap('增加：热敷贴')
  await shows('￥29.90 29.90元任选1件')
  await tap('立即下单')
  expect(await acceptLogin()).toBe(address)
})

test('a customer who has closed the contents of a bale can open them again', async () => {
  const { page, tap } = openScreen(BaleDetail, '/promotionpages/bale/detail/detail?id=1', {
    'bale/detail': { ...bale, goods_ids: '5' },
    'goodssku/page': { count: 1, page_count: 1, list: [pads] },
  })
  await tap('增加：热敷贴')
  // A cart counts as open only in a dialog that isn't hidden, so a closed dialog may stay in the
  // page.
  const cart = () => page.querySelector('[role=dialog]:not([aria-hidden=true]) .bale-cart')
  for (const time of ['at first', 'again']) {
    await tap('购物车')
    await expect.poll(cart, { message: time }).not.toBeNull()
    await tap('关闭')
    await expect.poll(cart).toBeNull()
  }
})
