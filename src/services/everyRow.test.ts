/*
 * Runs `everyRow` against pretend shops that answer by page and page size. The first test covers
 * lists that can be read to their end, and counts the requests to show how the end was recognised.
 * The second covers failures after which no rows may be returned, not even those already loaded.
 */
import { expect, test, vi } from 'vitest'
import { everyRow } from './everyRow'

const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))
const part = (all: object[], page: number, size = 10) => all.slice((page - 1) * size, page * size)
/** Some rows are alike, on two pages. */
const alike = [...rows(9), ...Array.from({ length: 3 }, () => ({ id: 9 }))]

const answer = { code: 0, message: '', timestamp: 0, answered: true, lost: false }
const refusal = { ...answer, code: -1, message: '没有更多数据' }
const loss = { ...refusal, message: '网络异常', answered: false, lost: true }

// Of 23 rows, the third page has only 3 and ends the list. 20 rows fill two pages, so it takes an
// empty third. If that is refused, a fourth request asks for 21 rows and gets 20 at most.
test.each<[string, object[], (page: number, size: number) => object[] | typeof refusal, requests: number]>([
  ['page by page', rows(23), (page) => part(rows(23), page), 3],
  ['in full pages', rows(20), (page) => part(rows(20), page), 3],
  [
    'in full pages, with a refusal behind them',
    rows(20),
    (page, size) => (page > 2 ? refusal : part(rows(20), page, size)),
    4,
  ],
  [
    'in full pages, with a refusal behind them, and never more at once',
    rows(20),
    (page) => (page > 2 ? refusal : part(rows(20), page)),
    4,
  ],
  ['with rows that are alike', alike, (page) => part(alike, page), 2],
  ['all at once, whatever the page', rows(10), () => rows(10), 2],
  ['all at once, in a different order', rows(30), (page) => (page > 1 ? rows(30).reverse() : rows(30)), 2],
])('a list that comes %s is read to its end', async (_, all, answerTo, requests) => {
  const ask = vi.fn(async ({ page, page_size }: { page: number; page_size: number }) => {
    const given = answerTo(page, page_size)
    return Array.isArray(given) ? { ...answer, data: { list: given } } : { ...given, data: { list: [] } }
  })
  expect(await everyRow(ask)).toMatchObject({ code: 0, data: all })
  expect(ask).toHaveBeenCalledTimes(requests)
})

test.each([
  ['is refused', 1, refusal],
  ['loses a page', 2, loss],
  ['goes on behind a refused page', 2, refusal],
])('a list that %s isn’t known', async (_, last, failure) => {
  // For the last case, page 2 is refused after 10 rows. The request for 11 rows then brings 11, so
  // there are more.
  const ask = async ({ page, page_size }: { page: number; page_size: number }) =>
    page < last
      ? { ...answer, data: { list: part(rows(23), page, page_size) } }
      : { ...failure, data: { list: [] } }
  expect(await everyRow(ask)).toEqual({ ...failure, data: undefined })
})
