/*
 * Checks the queue of cart quantities: what is sent, in which order, and what a new login drops.
 * The helper change logs each request in sent as it goes out, and answer settles the latest one.
 * The queue itself lives in the module and isn't reset between cases, so each case has to leave it
 * empty.
 */
import { beforeEach, expect, test } from 'vitest'
import { beginLogin, endLogin } from './session'
import { unsaved } from './unsaved'

let sent: string[] = []
let answer = () => {}

beforeEach(() => {
  sent = []
})

type Row = Parameters<typeof unsaved.numOf>[0]
const syrup = { cart_id: 1, sku_id: 10 }
const tablets = { cart_id: 2, sku_id: 20 }
const sameTablets = { cart_id: 3, sku_id: 20 }
const pack = { cart_id: 4 }

const change = (rows: Row[], num: number) =>
  unsaved.change(rows, num, () => {
    // Runs when the request goes out, not when the change is queued, so sent shows the true order.
    // With an idle queue that happens at once, inside change.
    sent.push(`${rows.map(({ cart_id }) => cart_id).join()}x${num}`)
    return new Promise((resolve) => (answer = () => resolve(true)))
  })

test('of each row the last quantity goes out, and what still waits ends with the login', async () => {
  change([syrup], 2)
  change([tablets], 3)
  change([tablets], 4)
  answer()
  await expect.poll(() => sent).toEqual(['1x2', '2x4'])
  change([pack], 5)
  beginLogin('somebody else')
  answer()
  await unsaved.saved()
  expect(sent).toEqual(['1x2', '2x4'])
  endLogin()
})

test('whoever waits for the cart hears of what fails from then on, and doesn’t wait for another user', async () => {
  let finish: (isTaken: boolean) => void = () => {}
  const save = () => new Promise<boolean>((resolve) => (finish = resolve))
  unsaved.change([syrup], 2, save)
  const isSaved = unsaved.saved()
  unsaved.change([tablets], 3, save)
  finish(false)
  await expect.poll(() => unsaved.numOf(syrup)).toBe(undefined)
  // Asked after the failure was counted, so it compares with the new count and isn't blamed for
  // the old one.
  const isSavedSince = unsaved.saved()
  finish(true)
  expect([await isSaved, await isSavedSince]).toEqual([false, true])

  unsaved.change([syrup], 2, save)
  beginLogin('somebody else')
  // The request for the first user is still unanswered, but the login change has emptied the queue
  // and forgotten the wait, so this resolves.
  expect(await unsaved.saved()).toBe(true)
  endLogin()
})

test('rows are deleted together, after what is being sent and instead of what waits for them', async () => {
  change([syrup], 2)
  change([syrup], 3)
  change([pack], 4)
  change([syrup, pack], 0)
  // A waiting deletion is 0, which differs from undefined for a row without a change.
  expect([unsaved.numOf(syrup), unsaved.numOf(pack)]).toEqual([0, 0])
  answer()
  await expect.poll(() => sent).toEqual(['1x2', '1,4x0'])
  answer()
  expect(await unsaved.saved()).toBe(true)
  expect(sent).toEqual(['1x2', '1,4x0'])
})

test('goods that were new to the cart are the same in their row, but two rows of them aren’t', async () => {
  change([syrup], 2)
  change([{ cart_id: 0, sku_id: 20 }], 5)
  // Without a cart_id on one side the sku_id decides, so the new goods match the tablets; with one
  // on both sides only the cart_id counts.
  expect(unsaved.numOf(tablets)).toBe(5)
  change([tablets], 3)
  change([sameTablets], 4)
  expect([tablets, sameTablets, pack].map(unsaved.numOf)).toEqual([3, 4, undefined])
  // Each request must have gone out before it is answered, because answer still belongs to the
  // previous one until then. The 5 never goes out, as the 3 has replaced it.
  for (const expected of ['1x2', '2x3', '3x4']) {
    await expect.poll(() => sent.at(-1)).toBe(expected)
    answer()
  }
  await unsaved.saved()
  expect(sent).toHaveLength(3)
})
