/*
 * Plays the shop's order lists through a stubbed fetch and checks what findListed makes of them. A
 * case first lets noteListed record what is listed, then changes the replies, then lets findListed
 * look for a new order. `pages` holds the replies by page number and is read at each request, so
 * assigning it between the two calls is enough.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { findListed, noteListed, ordinaryListing } from './listing'

const bought = [
  { sku_id: 7, num: 2 },
  { sku_id: 8, num: 1 },
]
const proposed = 1_800_000_000
/**
 * By default an order is a minute older than the checkout, so by its time alone it counts as an
 * earlier one.
 */
const order = (order_id: number, order_goods: object[] = bought, create_time = proposed - 60) => ({
  order_id,
  create_time,
  out_trade_no: `T${order_id}`,
  order_goods,
})

/** What the shop answers, for each page. */
let pages: unknown[]
const answer = (...list: object[]) => ({ code: 0, data: { list } })

beforeEach(() => {
  vi.stubGlobal('fetch', async (_address: string, { body }: { body: string }) => {
    const page = Number(new URLSearchParams(body).get('page'))
    // The `await` lets an entry be a promise, even one that stays pending. Pages past the end are
    // empty lists.
    return new Response(JSON.stringify((await pages[page - 1]) ?? answer()))
  })
})

/**
 * Ids 20 to 29. A case below has an order after these ten, so reading must go on to the second
 * page.
 */
const ten = Array.from({ length: 10 }, (_, index) => order(index + 20))
const refusal = { code: -1, message: '系统繁忙' }

// Two pieces of sku 7 were sent. Lines of 1 and 1 add up to 2 and match; lines of 2 and 1 add up
// to 3, but the line of 2 matches by itself; a single line of 3 doesn't match. After a refusal no
// ids are known, so the creation time decides: 60 seconds before `proposed` is old, 5 after is
// new. A row without a time might be new but can't be picked, hence 'untellable'.
test.each<[string, before: unknown[], after: unknown[], found: unknown]>([
  ['is found in any place of the list', [answer(order(5))], [answer(order(5), order(3))], { answer: 'T3' }],
  ['isn’t taken for one that was there before', [answer(order(5))], [answer(order(5))], 'nothing'],
  [
    'can’t be told from a new one with other lines',
    [answer()],
    [answer(order(6, bought.slice(1)))],
    'untellable',
  ],
  [
    'can’t be told from a larger one',
    [answer()],
    [answer(order(6, [{ sku_id: 7, num: 3 }, ...bought.slice(1)]))],
    'untellable',
  ],
  [
    'is known by goods on several lines, with gifts between them',
    [answer()],
    [
      answer(
        order(6, [{ sku_id: 7, num: 1 }, { sku_id: 9, num: 1 }, { sku_id: 7, num: 1 }, ...bought.slice(1)]),
      ),
    ],
    { answer: 'T6' },
  ],
  [
    'is known although the shop has given more of the same goods',
    [answer()],
    [answer(order(6, [...bought, { sku_id: 7, num: 1 }]))],
    { answer: 'T6' },
  ],
  ['is found on a later page', [answer(...ten)], [answer(...ten), answer(order(3))], { answer: 'T3' }],
  [
    'is missed in a shop that always sends everything',
    [answer(...ten)],
    Array(9).fill(answer(...ten)),
    'nothing',
  ],
  [
    'is found without its trade number',
    [answer()],
    [answer({ order_id: 3, order_goods: bought })],
    { answer: '' },
  ],
  ['isn’t found while the shop refuses the list', [answer()], [refusal], 'silent'],
  [
    'is known by its time when the shop refused the list before',
    [refusal],
    [answer(order(3), order(4, bought, proposed + 5))],
    { answer: 'T4' },
  ],
  ['isn’t taken for an earlier one if the list was refused before', [refusal], [answer(order(3))], 'nothing'],
  [
    'can’t be told from others without times if the list was refused before',
    [refusal],
    [answer({ order_id: 3, order_goods: bought })],
    'untellable',
  ],
])('an order %s', async (_, before, after, found) => {
  pages = before
  const listing = await noteListed(ordinaryListing(bought, proposed))
  pages = after
  expect(await findListed(listing)).toEqual(found)
})

test('an order doesn’t wait for a slow list, and is then recognised by its time', async () => {
  vi.useFakeTimers()
  pages = [new Promise(() => undefined)]
  const noted = noteListed(ordinaryListing(bought, proposed))
  // The listing names a time field, so noteListed waits just 2 seconds and then leaves `known`
  // undefined.
  await vi.advanceTimersByTimeAsync(2000)
  const listing = await noted
  vi.useRealTimers()
  pages = [answer(order(3), order(4, bought, proposed + 5))]
  expect(await findListed(listing)).toEqual({ answer: 'T4' })
})

test('a salesman’s order in a promotion is found in the salesman’s own list, even if that of customers fails', async () => {
  pages = [answer()]
  const listing = await noteListed(ordinaryListing(bought, proposed, '康宁大药房', true))
  // Both lists were empty before; now the customers' list is refused. A match in the list that did
  // arrive is returned before the failure of the other one counts, so the result isn't 'silent'.
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    // The shop may insist on a keyword, even an empty one.
    const isOwn = address.includes('/api/order/lists') && new URLSearchParams(body).has('keyword')
    return new Response(JSON.stringify(isOwn ? answer(order(9)) : refusal))
  })
  expect(await findListed(listing)).toEqual({ answer: 'T9' })
})

test('an order at the price of a bargain is found in the record of the bargain', async () => {
  // Without a `list` in the data, the record itself is the one row. Its id of 0 means that there
  // is no order yet.
  pages = [{ code: 0, data: { launch_id: 4, order_id: 0 } }]
  // No goods or other numbers are given to compare, so a new id is enough. The record has no trade
  // number, so the answer found is empty.
  const listing = await noteListed({ path: '/bargain', fields: { id: 4 }, id: 'order_id' })
  expect(await findListed(listing)).toBe('nothing')
  pages = [{ code: 0, data: { launch_id: 4, order_id: 12 } }]
  expect(await findListed(listing)).toEqual({ answer: '' })
})
