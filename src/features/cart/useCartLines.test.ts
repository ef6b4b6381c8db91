/*
 * These tests tap "+" and "-" on goods in a list and watch what reaches the shop through a stubbed
 * fetch. The stub serves `rows` as the cart, notes each change to an existing row in `sent`, and
 * answers it with `reply`. A test sets `rows` before the cart is fetched, and waits for
 * `cart.saved()` before it looks at what was sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { cart } from '@/services/cart'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../goods/contract'
import { useCartLines } from './useCartLines'

const goods = readAs({ sku_id: 7, stock: 100, unit: '盒' }, noGoods)
let rows: { cart_id: number; sku_id: number; num: number }[] = []
let sent: string[] = []
/** The shop's answer to a change. */
let reply: object

beforeEach(() => {
  beginLogin('a customer')
  sent = []
  reply = { code: 0, data: 1 }
  // A change without a num is noted as a deletion. One without a cart_id, as for goods new to the
  // cart, is answered but not noted.
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string }) => {
    if (address.includes('/cart/lists')) return Response.json({ code: 0, data: rows })
    const { cart_id, num } = Object.fromEntries(new URLSearchParams(body))
    if (cart_id) sent.push(`${cart_id}: ${num ?? 'deleted'}`)
    return Response.json(reply)
  })
})
afterEach(endLogin)

// The sum covers both rows of the goods. With 1 and 3, "-" empties row 2 and leaves 3. With 0 and
// 3, the empty row is passed over and row 3 goes to 4.
test.each([
  ['+', [2, 3], '2: 3', 6],
  ['-', [2, 3], '2: 1', 4],
  ['-', [1, 3], '2: deleted', 3],
  ['+', [0, 3], '3: 4', 4],
] as const)(
  '"%s" changes only one of the rows with %j of the same goods',
  async (action, nums, change, sum) => {
    const other = { cart_id: 1, sku_id: 8, num: 5 }
    // The other goods come first with 5 pieces, so a mix-up of rows would show in the id or in the
    // sum.
    rows = [other, ...nums.map((num, index) => ({ cart_id: index + 2, sku_id: 7, num }))]
    await cart.findCart()
    const { numOf, cartNumChange } = useCartLines()
    await cartNumChange(goods, action)
    expect(await cart.saved()).toBe(true)
    expect([sent, numOf(goods)]).toEqual([[change], sum])
  },
)

test.each([
  [{ code: 0, data: 1 }, '加入购物车成功'],
  [{ code: -1, message: '暂时不能购买' }, '暂时不能购买'],
])('after the first tap on "+", a customer reads what the shop says: %j', async (answer, words) => {
  rows = []
  reply = answer
  notice.title = ''
  await cart.findCart()
  const { cartNumChange } = useCartLines()
  await cartNumChange(goods, '+')
  await expect.poll(() => notice.title).toBe(words)
  await cart.saved()
  // Checked again after saving, because a later message could have replaced the right one.
  expect(notice.title).toBe(words)
})

test('a tap on a number that turns out to be outdated only shows the real one', async () => {
  rows = [{ cart_id: 1, sku_id: 7, num: 3 }]
  const { numOf, cartNumChange } = useCartLines()
  // The cart isn't fetched yet, so the user sees 0. The tap itself fetches the 3, and as 0 and 3
  // differ, it stops before sending.
  expect(numOf(goods)).toBe(0)
  await cartNumChange(goods, '+')
  await cart.saved()
  expect([sent, numOf(goods)]).toEqual([[], 3])
})

test('one more of what is already in the cart is added without a message', async () => {
  rows = [{ cart_id: 1, sku_id: 7, num: 3 }]
  await cart.findCart()
  notice.title = ''
  await useCartLines().cartNumChange(goods, '+')
  await cart.saved()
  expect([sent, notice.title]).toEqual([['1: 4'], ''])
})
