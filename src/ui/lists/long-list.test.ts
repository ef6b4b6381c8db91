import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount } from '@/platform/mount'
import LongList from './long-list.vue'

test('a long list shows each row once, with its place in the whole list', async () => {
  class EverythingInView {
    constructor(private readonly see: (entries: object[]) => void) {}
    observe = () => this.see([{ isIntersecting: true, boundingClientRect: { width: 375, top: 0 } }])
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', EverythingInView)
  const rows = Array.from({ length: 23 }, (_, place) => ({ id: 100 + place }))
  const page = mount({
    render: () =>
      h(
        LongList<{ id: number }>,
        { rows, rowKey: 'id' },
        { default: ({ row, index }: { row: { id: number }; index: number }) => `${index}:${row.id} ` },
      ),
  })
  const all = rows.map(({ id }, place) => `${place}:${id}`)
  await expect.poll(() => page.textContent.trim().split(/\s+/), { timeout: 20_000 }).toEqual(all)
})
