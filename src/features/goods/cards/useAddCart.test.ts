import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { useAppState } from '@/services/appState'
import { noGoods } from '../contract'
import { useAddCart } from './useAddCart'

const goods = readAs({ sku_id: 7, min_buy: 10, stock: 100 }, noGoods)

/** What was sent to the cart, and what it answers. */
let sent: Record<string, string>[] = []
let answer: object = {}

beforeEach(() => {
  setActivePinia(createPinia())
  sent = []
  vi.stubGlobal('fetch', (address: string, { body }: { body: string }) => {
    const { num = '', cart_id = '' } = Object.fromEntries(new URLSearchParams(body))
    sent.push({ path: address.replace(/^.*\/api/, ''), num, cart_id })
    return Promise.resolve(new Response(JSON.stringify(answer)))
  })
})

test('goods that the cart has already keep their line', async () => {
  useAppState().cartList = [{ cart_id: 3, sku_id: 7, num: 15 }]
  const done = vi.fn()
  const { num, numChange, confirm } = useAddCart(goods, done)
  expect(num.value).toBe(15)
  numChange('-', 15)
  answer = { code: 0, data: 1 }
  await confirm()
  expect(sent).toEqual([{ path: '/cart/edit', num: '10', cart_id: '3' }])
  expect(notice.title).toBe('修改购物车成功')
  expect(done).toHaveBeenCalled()
})

test('after a refusal the next try is for what can be had', async () => {
  const done = vi.fn()
  const { confirm } = useAddCart(goods, done)
  answer = { code: -1, message: '库存不足', data: 6 }
  await confirm()
  expect(notice.title).toBe('库存不足，正在为你更改为可购买数量')
  expect(done).not.toHaveBeenCalled()
  answer = { code: 0, data: 1 }
  await confirm()
  expect(sent.map(({ num }) => num)).toEqual(['10', '6'])
  expect(done).toHaveBeenCalled()
})
