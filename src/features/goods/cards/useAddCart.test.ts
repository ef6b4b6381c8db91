/*
 * Drives `useAddCart` together with the real cart service, and only `fetch` is stubbed. A test
 * sets `cart` for what the shop's cart holds and `answer` for its reply to a change, then calls
 * `confirm` and checks `sent`, the notice and the quantity shown. Most cases turn on one rule: a
 * chosen number applies only while the cart still holds as many of the goods as when it was
 * chosen.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { cart as customerCart } from '@/services/cart'
import { beginLogin, endLogin } from '@/services/session'
import { noGoods } from '../contract'
import { useAddCart } from './useAddCart'

const goods = readAs({ sku_id: 7, min_buy: 10, stock: 100 }, noGoods)

/** What was sent to the cart, and what it answers. */
let sent: string[] = []
/**
 * It isn't reset before each test, so a test whose `confirm` gets as far as sending has to set it
 * first.
 */
let answer: object = {}
let cart: object = {}

beforeEach(() => {
  beginLogin('a customer')
  cart = { code: 0, data: [] }
  sent = []
  vi.stubGlobal('fetch', (address: string, { body }: { body: string }) => {
    const path = address.replace(/^.*\/api\/cart\/|\?.*$/g, '')
    if (path.endsWith('lists')) return Promise.resolve(new Response(JSON.stringify(cart)))
    const { num = '', cart_id = 'new' } = Object.fromEntries(new URLSearchParams(body))
    // Only requests with a quantity are recorded, for example `edit 3: 10` for row 3, or `add new:
    // 10` when no row is named.
    if (num) sent.push(`${path} ${cart_id}: ${num}`)
    return Promise.resolve(new Response(JSON.stringify(answer)))
  })
})
afterEach(endLogin)

/** A cart that has these rows, behind one with other goods. */
const holds = (...rows: object[]) => ({ code: 0, data: [{ cart_id: 1, sku_id: 5, num: 2 }, ...rows] })

test('goods that the cart has already keep their line, even when the popup opens before the cart is known', async () => {
  cart = holds({ cart_id: 3, sku_id: 7, num: 15 })
  const done = vi.fn()
  const { num, numChange, confirm } = useAddCart(() => goods, done)
  expect(num.value).toBe(10)
  await customerCart.findCart()
  expect(num.value).toBe(15)
  // From 15 this goes down to 10, the `min_buy` of these goods. As the cart has a row for them, an
  // edit of row 3 is sent instead of an addition.
  numChange('-', 15)
  answer = { code: 0, data: 1 }
  await confirm()
  expect(sent).toEqual(['edit 3: 10'])
  expect(notice.title).toBe('修改购物车成功')
  expect(done).toHaveBeenCalledWith()
})

test('nothing is added while the cart is unknown', async () => {
  cart = { code: -1, message: '' }
  const { num, numChange, confirm } = useAddCart(() => goods, vi.fn())
  numChange('+', 10)
  await confirm()
  expect(sent).toEqual([])

  // The chosen number was meant to be added, not to replace what is there.
  cart = holds({ cart_id: 3, sku_id: 7, num: 50 })
  // The choice was made when 0 were known to be in the cart, but the row now has 50. `confirm`
  // therefore sends nothing, and the outdated choice gives way to 50.
  await confirm()
  expect(sent).toEqual([])
  expect([num.value, notice.title]).toEqual([50, '购物车中已有50件，本次未加入，请核对数量'])
})

test('a number that a colleague has changed meanwhile is shown before it is replaced', async () => {
  cart = holds({ cart_id: 3, sku_id: 7, num: 15 })
  await customerCart.findCart()
  const { num, numChange, confirm } = useAddCart(() => goods, vi.fn())
  numChange('input', 20)
  cart = { code: -1, message: '' }
  // The failed update makes `confirm` read the cart again. It finds 40 where the customer had seen
  // 15, so the chosen 20 isn't sent.
  await customerCart.updateCart()
  cart = holds({ cart_id: 3, sku_id: 7, num: 40 })
  await confirm()
  expect([sent, num.value, notice.title]).toEqual([[], 40, '购物车中已有40件，本次未加入，请核对数量'])
})

test('nothing is added to the cart of a customer who has logged in meanwhile', async () => {
  const { confirm } = useAddCart(() => goods, vi.fn())
  // Not awaited yet, so that the other customer logs in while `confirm` is still waiting for the
  // cart.
  const adding = confirm()
  beginLogin('somebody else')
  await adding
  expect(sent).toEqual([])
})

test('goods whose addition got lost are looked for in the cart before anything else is sent', async () => {
  await customerCart.findCart()
  const { confirm } = useAddCart(() => goods, vi.fn())
  cart = {}
  answer = {}
  await confirm()
  // The cart can't be read, so this try stops before sending. The third one finds 10 in the cart
  // where none were seen before, and stops as well.
  await confirm()
  expect(sent).toEqual(['add new: 10'])
  cart = holds({ cart_id: 3, sku_id: 7, num: 10 })
  await confirm()
  expect(sent).toEqual(['add new: 10'])
})

test('what a colleague has just ordered doesn’t come back into the cart', async () => {
  cart = holds({ cart_id: 3, sku_id: 7, num: 15 })
  await customerCart.findCart()
  const { num, confirm } = useAddCart(() => goods, vi.fn())
  // The shop's cart has lost the row, but the page still knows it, so an edit is sent and refused.
  // Without a choice of the customer, the quantity then falls back to `min_buy`, 10.
  cart = holds()
  answer = { code: -1, message: '购物车中没有该商品' }
  await confirm()
  expect(sent).toEqual(['edit 3: 15'])
  expect([notice.title, num.value]).toEqual(['购物车中没有该商品', 10])
})

test('a chosen number stays when the shop refuses it', async () => {
  cart = holds({ cart_id: 3, sku_id: 7, num: 15 })
  await customerCart.findCart()
  const { num, numChange, confirm } = useAddCart(() => goods, vi.fn())
  numChange('input', 50)
  cart = holds()
  answer = { code: -1, message: '购物车中没有该商品' }
  await confirm()
  // The held number drops from 15 to 0, which would void the choice; `confirm` renews the number
  // stored with it, so 50 remains.
  expect(num.value).toBe(50)
})

test('another size begins with its own least quantity, or with what the cart holds of it', async () => {
  cart = holds({ cart_id: 3, sku_id: 9, num: 4 })
  await customerCart.findCart()
  const shown = shallowRef(goods)
  const { num, numChange } = useAddCart(() => shown.value, vi.fn())
  numChange('input', 50)
  // Size 8 isn't in the cart and starts at its `min_buy` 2, size 9 shows the 4 in the cart, and
  // back at size 7 the choice of 50 still applies.
  const quantities = [8, 9, 7].map((sku_id) => {
    shown.value = { ...goods, sku_id, min_buy: 2 }
    return num.value
  })
  expect(quantities).toEqual([2, 4, 50])
})

test('after a refusal the next try asks for the quantity that is left, if any', async () => {
  const done = vi.fn()
  const { confirm } = useAddCart(() => goods, done)
  answer = { code: -1, message: '库存不足', data: 6 }
  await confirm()
  expect(notice.title).toBe('库存不足，正在为你更改为可购买数量')
  expect(done).not.toHaveBeenCalled()
  // A refusal without `data` says nothing about the stock, so the quantity stays at 6 and is sent
  // again. Only `data` 0 ends with `done(true)`.
  answer = { code: -1, message: '系统繁忙' }
  await confirm()
  expect(done).not.toHaveBeenCalled()
  answer = { code: -1, message: '库存不足', data: 0 }
  await confirm()
  expect(sent).toEqual(['add new: 10', 'add new: 6', 'add new: 6'])
  expect(done).toHaveBeenCalledWith(true)
})
