import { expect, test, vi } from 'vitest'
import { everyRow } from './everyRow'

const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))
const reply = { code: 0, message: '', timestamp: 0, answered: true, lost: false }

test.each([
  ['page by page', 23, (page: number) => rows(23).slice(page * 10 - 10, page * 10), 3],
  ['in full pages', 20, (page: number) => rows(20).slice(page * 10 - 10, page * 10), 3],
  ['all at once, whatever the page', 10, () => rows(10), 2],
  ['more at once than was asked for', 30, () => rows(30), 1],
])('a list that comes %s is read to its end', async (_, count, listAt, requests) => {
  const ask = vi.fn(({ page }: { page: number }) =>
    Promise.resolve({ ...reply, data: { list: listAt(page) } }),
  )
  expect(await everyRow(ask)).toEqual(rows(count))
  expect(ask).toHaveBeenCalledTimes(requests)
})

test('a list of which a page is refused isn’t known', async () => {
  const ask = ({ page }: { page: number }) =>
    Promise.resolve({ ...reply, code: page > 1 ? -1 : 0, data: { list: page > 1 ? [] : rows(10) } })
  expect(await everyRow(ask)).toBeUndefined()
})
