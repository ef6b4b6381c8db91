/*
 * Runs the cart against a small simulated shop, which answers questions at once but holds each
 * change back until the test calls `answer`. A test sets a number, waits until the change has
 * reached the shop, lets it be answered and then looks at the result. `answer` belongs to the
 * latest change that arrived, so calling it too early would leave the awaited one hanging. Before
 * each test the shop's rows are reset and the cart learns them anew.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { cart } from './cart'
import { beginLogin, endLogin } from './session'

interface Line {
  cart_id: number
  sku_id: number
  bl_id?: number
  num: number
}

// Goods may have the `bl_id` of a package that contains them.
const syrup: Line = { cart_id: 1, sku_id: 10, bl_id: 30, num: 1 }
const tablets: Line = { cart_id: 2, sku_id: 20, num: 1 }
/**
 * The missing `sku_id` is what makes this row a package. It shares its `bl_id` with the syrup, so
 * that number alone can't tell the two apart.
 */
const pack = { cart_id: 3, bl_id: 30, num: 1 }

let lines = [syrup]
let packages = [pack]
let sent: string[] = []
/** What the shop does with the next changes. With "lost" it makes them, but the answer gets lost. */
let fate: 'taken' | 'refused' | 'lost' = 'taken'
/** The shop only shows the goods together with the packages. */
let refusesList = false
/** Lets the change under way be answered. */
let answer = () => {}

/**
 * Returns new rows with the number replaced, or without the row when it is 0. The constants above
 * stay as they are.
 */
const put = <Row extends { cart_id: number; num: number }>(rows: Row[], cart_id: number, num: number) =>
  rows.flatMap((row) => (row.cart_id === cart_id ? (num ? { ...row, num } : []) : row))

async function change(name: string, fields: Record<string, string>) {
  const num = Number(fields.num ?? 0)
  // Logged before the wait, so a test can see a change that is still unanswered. An edit has a
  // `cart_id` and a `sku_id`, and goes by the former; a deletion has no number and shows 0.
  sent.push(`${name} ${fields.cart_id ?? fields.sku_id ?? fields.id}: ${num}`)
  await new Promise<void>((resolve) => (answer = resolve))
  // Looked up after the wait, so it respects what a test has done to `lines` in the meantime.
  const isGone = name === 'edit' && !lines.some(({ cart_id }) => cart_id === Number(fields.cart_id))
  if (fate === 'refused' || isGone) return { code: -1, message: '库存不足' }
  // Without a `cart_id` this becomes the id 0, which no row has.
  for (const id of (fields.cart_id ?? '').split(',')) lines = put(lines, Number(id), num)
  if (fields.id) packages = put(packages, pack.cart_id, num)
  if (name === 'add') lines = [...lines, { cart_id: 9, sku_id: Number(fields.sku_id), num }]
  // An answer without a `code` counts as lost. The 9 is the id of a newly added row, from which
  // the cart learns it.
  return fate === 'lost' ? {} : { code: 0, message: '', data: 9 }
}

beforeEach(async () => {
  lines = [syrup, tablets]
  packages = [pack]
  sent = []
  fate = 'taken'
  refusesList = false
  vi.stubGlobal('fetch', async (address: string, { body }: { body?: string }) => {
    const name = /\/cart\/(\w+)/i.exec(address)?.[1] ?? ''
    const asked: Record<string, object> = {
      count: { code: 0, data: 3 },
      lists: refusesList ? { code: -1, message: '购物车为空' } : { code: 0, data: lines },
      goodslists: { code: 0, data: lines, bundling: packages },
    }
    // Names without a fixed answer, such as “edit”, are changes.
    return Response.json(asked[name] ?? (await change(name, Object.fromEntries(new URLSearchParams(body)))))
  })
  beginLogin('a customer')
  // Has to follow the login, as a new customer means a different cart.
  cart.learn([...lines, ...packages], true)
})
afterEach(endLogin)

const told = (text: string) => expect.poll(() => sent.at(-1)).toBe(text)

test('each number shows at once, only the last one of a row is sent, and none after a new login', async () => {
  void cart.setNum([syrup], 2)
  // Replaced by the 4 while the syrup's change is under way, so its turn passes without a request.
  void cart.setNum([tablets], 3)
  const last = cart.setNum([tablets], 4)
  expect([cart.numOf(syrup), cart.numOf(tablets)]).toEqual([2, 4])
  await told('edit 1: 2')
  answer()
  await told('edit 2: 4')
  const waiting = cart.setNum([pack], 5)
  // The tablets' change is at the shop and the package's still waits. Both resolve with nothing,
  // and the package's is never sent.
  beginLogin('somebody else')
  answer()
  expect([await last, await waiting]).toEqual([undefined, undefined])
  expect(sent).toHaveLength(2)
})

test('a refused change is taken back, and `saved` resolves with false', async () => {
  fate = 'refused'
  void cart.setNum([syrup], 2)
  // `saved` compares the failures at its start and end. This call spans the refusal; the one after
  // it starts later and so resolves with true.
  const isSaved = cart.saved()
  await told('edit 1: 2')
  answer()
  expect(await isSaved).toBe(false)
  expect([notice.title, cart.numOf(syrup)]).toEqual(['库存不足', 1])
  expect(await cart.saved()).toBe(true)

  void cart.setNum([syrup], 2)
  beginLogin('somebody else')
  expect(await cart.saved()).toBe(true)
})

test('a change that has arrived is a success, even if its answer gets lost', async () => {
  fate = 'lost'
  for (const row of [syrup, pack]) {
    const saving = cart.setNum([row], 5)
    await expect.poll(() => sent.length).toBe(row === syrup ? 1 : 2)
    answer()
    // The cart is read again after a lost answer. It holds the 5 that was asked for, so the change
    // counts as done.
    expect((await saving)?.code).toBe(0)
    expect(cart.numOf(row)).toBe(5)
  }
})

test('rows are deleted together, after the change under way and in the place of those that wait', async () => {
  void cart.setNum([syrup], 2)
  await told('edit 1: 2')
  void cart.setNum([syrup], 3)
  void cart.setNum([pack], 4)
  // Takes the place of the waiting 3 and 4. The 2 is already at the shop and has to be answered
  // first.
  void cart.setNum([syrup, pack], 0)
  expect([cart.numOf(syrup), cart.numOf(pack)]).toEqual([0, 0])
  answer()
  await told('delete 1,3: 0')
  answer()
  expect(await cart.saved()).toBe(true)
  expect(cart.rows).toEqual([tablets])
})

test('a second number for goods that are new to the cart changes the row that the first one made', async () => {
  const drops = { cart_id: 0, sku_id: 40 }
  void cart.setNum([drops], 2)
  await told('add 40: 2')
  // Still has the `cart_id` 0, but by its turn the cart has learned row 9 from the first answer.
  // Otherwise the goods would be added twice.
  void cart.setNum([drops], 3)
  answer()
  await told('edit 9: 3')
  answer()
  expect(await cart.saved()).toBe(true)
  expect(cart.rows).toContainEqual({ cart_id: 9, sku_id: 40, num: 3 })
})

test('a package that a colleague has ordered doesn’t come back into the cart', async () => {
  packages = []
  void cart.setNum([pack], 2)
  expect(await cart.saved()).toBe(false)
  // A package is looked up in the whole cart before its change is sent. This one is missing there,
  // so no request goes out.
  expect(sent).toEqual([])
  expect([notice.title, cart.numOf(pack)]).toEqual(['该套餐已不在购物车中', 0])
})

test('goods that were put into the cart again elsewhere get the number in their new row, and each package has its own', async () => {
  const other = { cart_id: 4, bl_id: 31, num: 2 }
  cart.learn([...lines, pack, other], true)
  // Row 1 is gone, so its edit is refused. The cart then finds the syrup in row 8 and sends the
  // number once more.
  lines = [{ cart_id: 8, sku_id: 10, num: 5 }, tablets]
  const saving = cart.setNum([syrup], 2)
  await told('edit 1: 2')
  answer()
  await told('edit 8: 2')
  answer()
  expect((await saving)?.code).toBe(0)
  expect([cart.numOf(syrup), cart.numOf({ cart_id: 0, sku_id: 10 })]).toEqual([2, 2])

  // Without a `cart_id`, a package is found by its `bl_id`: 31 gets the 7, and 30 keeps its 1.
  void cart.setNum([{ cart_id: 0, bl_id: 31 }], 7)
  expect([cart.numOf(pack), cart.numOf(other)]).toEqual([1, 7])
})

test('the number of goods in the cart is that of all their rows, and each row has its own', () => {
  const again = { ...syrup, cart_id: 7, num: 4 }
  cart.learn([syrup, again, tablets], true)
  // Without a `cart_id` the rows add up: 1 + 4 = 5.
  expect([{ cart_id: 0, sku_id: 10 }, syrup, again].map(cart.numOf)).toEqual([5, 1, 4])
})

test('goods that the shop changes together with others have their new number at once', async () => {
  const saving = cart.setNum([syrup], 3)
  await told('edit 1: 3')
  lines = [syrup, { ...tablets, num: 6 }]
  answer()
  await saving
  // Polled, because `setNum` resolves without waiting for the update that brings the tablets' 6.
  await expect.poll(() => [syrup, tablets].map(cart.numOf)).toEqual([3, 6])
})

test('the number at the cart’s icon goes with the customer', async () => {
  await cart.getCartNumber()
  expect(cart.cartNumber).toBe(3)
  endLogin()
  await cart.getCartNumber()
  expect(cart.cartNumber).toBe(0)
})

test('the number at the cart’s icon is asked for again when its answer got lost', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  // Keeps the simulated shop, so that the connection can return before the timers move on.
  const connected = fetch
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  cart.cartNumber = 0
  await cart.getCartNumber()
  vi.stubGlobal('fetch', connected)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(cart.cartNumber).toBe(3)
})

// The new login starts without known rows, so the cart has to look for the goods before it can
// choose between adding and editing. If the plain list is refused, row 1 must be found all the
// same.
test.each([false, true])(
  'after a new login, the first number for goods that are already in the cart changes their row; list refused: %s',
  async (isRefused) => {
    refusesList = isRefused
    beginLogin('somebody else')
    const saving = cart.setNum([{ cart_id: 0, sku_id: 10 }], 5)
    await told('edit 1: 5')
    answer()
    expect((await saving)?.code).toBe(0)
  },
)
