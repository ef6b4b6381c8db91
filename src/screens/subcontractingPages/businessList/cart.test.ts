/*
 * Opens a cart as a salesman does, with a `member_id` in the address, or as its owner does,
 * without one. It checks who may clear goods that are no longer sold, what each line tells, and
 * how the search by name asks again.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Cart from './cart.vue'

const line = { goods_state: 1, stock: 50, unit: '盒', price: '100.00', discount_price: '100.00', num: 2 }
const offer = { price: '1.90', num: 2, goods: { goods_name: '医用棉签' } }
/**
 * The second line has no `attr`, so factory and size stay blank. Of its two offers just the first
 * has a `limit`, so only that one ends in 最多1个.
 */
const lines = [
  { ...line, cart_id: 1, goods_name: '板蓝根颗粒', attr: { attr_factory: '示例药业', attr_specs: '10g' } },
  {
    ...line,
    cart_id: 2,
    goods_name: '蓝芩口服液',
    discount_price: '89.00',
    num: 7,
    stock: 8,
    get_free_goods: {
      getFreeGoods: [
        { ...offer, count: 3, limit: 1 },
        { ...offer, count: 5 },
      ],
    },
  },
]

test.each([
  ['a salesman can’t clear a customer’s cart', '?member_id=104', false],
  ['customers can clear their own cart', '', true],
])('%s of goods that are no longer sold', async (_, query, canClear) => {
  const gone = { ...line, cart_id: 3, sku_name: '停售胶囊', goods_state: 0 }
  const { shows, text } = openScreen(Cart, `/subcontractingPages/businessList/cart${query}`, {
    'cart/goodslists': { code: 0, data: [gone], bundling: [] },
  })
  await shows('失效商品1件')
  // The line itself shows in both cases; the button to clear is all that differs.
  expect(text().includes('清空')).toBe(canClear)
})

test('a salesman reads the facts of each line in a customer’s cart, and finds lines by name', async () => {
  const answers: Record<string, object> = { 'cart/goodslists': { code: 0, data: lines, bundling: [] } }
  const screen = openScreen(Cart, '/subcontractingPages/businessList/cart?member_id=104', answers)
  await screen.shows('板蓝根颗粒 ￥100.00 厂家：示例药业 库存：50 规格：10g 效期：- 数量：2')
  await screen.shows('蓝芩口服液 换购 ￥89.00 厂家：库存：8 规格：效期：- 数量：7')
  await screen.shows(
    '可任选 每满3盒 可加 1.90 换购 “医用棉签” x 2 ,最多1个 每满5盒 可加 1.90 换购 “医用棉签” x 2',
  )
  // Nothing may follow the last offer, neither a limit nor a bar with a sum.
  expect(screen.text()).toMatch(/x2$/)
  // The stub doesn’t filter by keyword, so the test sets the result before each search. The
  // keywords that were sent are compared at the end, with an empty one for the first load.
  answers['cart/goodslists'] = { code: 0, data: [], bundling: [] }
  await screen.enter('商品搜索', '棉签')
  await screen.tap('搜索')
  await screen.shows('暂无数据')
  answers['cart/goodslists'] = { code: 0, data: lines.slice(1), bundling: [] }
  await screen.enter('商品搜索', '蓝芩')
  await screen.tap('搜索')
  await screen.shows('数量：7')
  await expect
    .poll(() => screen.sentTo('goodslists').map(({ keywords }) => keywords))
    .toEqual(['', '棉签', '蓝芩'])
  expect(screen.text()).not.toContain('板蓝根颗粒')
})
