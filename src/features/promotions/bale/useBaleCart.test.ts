/*
 * Runs `useBaleCart` as a visitor and as a logged-in customer, switching between them with
 * `endLogin` and `renewToken`. What a visitor chose is kept in one variable of the module, which
 * outlives a single cart, so the order of login, choice and new cart decides what each test sees.
 */
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { noGoods } from '@/features/goods/contract'
import { endLogin, renewToken } from '@/services/session'
import { useBaleCart } from './useBaleCart'

/**
 * Without `sale_control` no login dialog gets in the way of adding, and a stock of 9 is more than
 * the first two tests choose.
 */
const size = (goods_id: number, sku_id: number) => ({
  ...noGoods,
  goods_id,
  sku_id,
  stock: 9,
  sale_control: undefined,
})
const [small, large, other] = [size(1, 11), size(1, 12), size(2, 21)]

test('a bale counts each size, and the goods in all their sizes', () => {
  renewToken('token')
  const { change, numOfSku, numOfGoods, total } = useBaleCart(7)
  for (const sku of [small, large, large, other]) change(sku, '+')
  expect([numOfSku(small), numOfSku(large), numOfGoods(small), total.value]).toEqual([1, 2, 3, 4])
  change(large, '-')
  expect([numOfSku(small), numOfSku(large), numOfGoods(small), total.value]).toEqual([1, 1, 2, 3])
})

test('all that a visitor has chosen for a bale is there again after the login, but only in this bale', async () => {
  // Answers the request for each size that `restore` makes, finding the goods by the `sku_id` in
  // the body.
  vi.stubGlobal('fetch', (_: string, { body = '' }: { body?: string }) => {
    const sku_id = Number(new URLSearchParams(body).get('sku_id'))
    const found = [small, large, other].find((sku) => sku.sku_id === sku_id)
    const goods_sku_detail = { ...found, goods_state: 1 }
    return Promise.resolve(Response.json({ code: 0, timestamp: 0, data: { goods_sku_detail } }))
  })
  const choose = async () => {
    endLogin()
    const { setNum } = useBaleCart(7)
    setNum(large, 2)
    setNum(other, 3)
    // The watcher that keeps the lines runs only after this wait, and it keeps them only while
    // nobody is logged in. With the login first, nothing would be there to restore.
    await nextTick()
    renewToken('token')
  }
  await choose()
  const { lines } = useBaleCart(7)
  // The lines come back only after the replies for both sizes have arrived.
  await vi.waitUntil(() => lines.value.length === 2)
  expect(lines.value.map(({ sku, num }) => [sku.sku_id, num])).toEqual([
    [12, 2],
    [21, 3],
  ])
  // Chooses again, because the cart above has already used up what was kept.
  await choose()
  const { total } = useBaleCart(8)
  await nextTick()
  expect(total.value).toBe(0)
})

test('the stock of a size limits how many of it a bale takes, whatever else is in it', () => {
  renewToken('token')
  const { change, numOfSku } = useBaleCart(7)
  // Both sizes belong to the same goods item, so a limit on the goods item would stop at 2 in all.
  // The third tap on `one` asks for 3 of 2 and is refused.
  const [one, another] = [small, large].map((sku) => ({ ...sku, stock: 2 }))
  for (const sku of [one, another, one, another, one]) if (sku) change(sku, '+')
  expect([numOfSku(small), numOfSku(large)]).toEqual([2, 2])
})
