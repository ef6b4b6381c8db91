import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readAs } from '@/platform/json'
import { cart } from '@/services/cart'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../goods/contract'
import { useCartLines } from './useCartLines'

const goods = readAs({ sku_id: 7, stock: 100, unit: '盒' }, noGoods)
let rows: { cart_id: number; sku_id: number; num: number }[] = []
let sent: string[] = []

beforeEach(() => {
  beginLogin('a customer')
  sent = []
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string }) => {
    if (address.includes('/cart/lists')) return Response.json({ code: 0, data: rows })
    const { cart_id, num } = Object.fromEntries(new URLSearchParams(body))
    if (cart_id) sent.push(`${cart_id}: ${num ?? 'deleted'}`)
    return Response.json({ code: 0, data: 1 })
  })
})
afterEach(endLogin)

test.each([
  ['+', [2, 3], '2: 3', 6],
  ['-', [2, 3], '2: 1', 4],
  ['-', [1, 3], '2: deleted', 3],
  ['+', [0, 3], '3: 4', 4],
] as const)(
  '"%s" changes only one of the rows with %j of the same goods',
  async (action, nums, change, sum) => {
    const other = { cart_id: 1, sku_id: 8, num: 5 }
    rows = [other, ...nums.map((num, index) => ({ cart_id: index + 2, sku_id: 7, num }))]
    await cart.findCart()
    const { numOf, cartNumChange } = useCartLines()
    await cartNumChange(goods, action)
    expect(await cart.saved()).toBe(true)
    expect([sent, numOf(goods)]).toEqual([[change], sum])
  },
)
