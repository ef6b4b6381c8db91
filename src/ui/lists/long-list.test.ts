/*
 * Gives the list an observer that reports everything as visible, so that it goes on drawing until
 * all rows are there. The rows are then replaced, and the text of the page must match them in
 * number, order and place.
 */
import { expect, test, vi } from 'vitest'
import { h, shallowRef } from 'vue'
import { mount } from '@tests/mount'
import LongList from './long-list.vue'

test('a long list shows each row once, with its place in the whole list, also after rows have come or gone', async () => {
  class EverythingInView {
    constructor(private readonly see: (entries: object[]) => void) {}
    observe = () => this.see([{ isIntersecting: true, boundingClientRect: { width: 375, top: 0 } }])
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', EverythingInView)
  const rowsFrom = (first: number, length: number) =>
    Array.from({ length }, (_, place) => ({ id: first + place }))
  const rows = shallowRef(rowsFrom(100, 23))
  const page = mount({
    render: () =>
      h(
        LongList<{ id: number }>,
        { rows: rows.value, rowKey: 'id' },
        { default: ({ row, index }: { row: { id: number }; index: number }) => `${index}:${row.id} ` },
      ),
  })
  const showsAll = () => {
    const all = rows.value.map(({ id }, place) => `${place}:${id}`)
    // Rows may be drawn bit by bit, so the page is polled until it is complete.
    return expect.poll(() => page.textContent.trim().split(/\s+/), { timeout: 20_000 }).toEqual(all)
  }
  await showsAll()
  // Row 100 is gone and 101 moves from place 1 to 0, so kept rows need new numbers. The next
  // change puts 99 and 100 in front and adds rows at the end.
  rows.value = rowsFrom(101, 12)
  await showsAll()
  rows.value = rowsFrom(99, 31)
  await showsAll()
})
