/*
 * Tests how elements of a long page are drawn by their nearness to the screen, without a real
 * layout. A fake `IntersectionObserver` catches the callback that the tested code hands over, so
 * that a test can report by hand that an element has come near or gone far. The observer is
 * created on mount, so the fake must be in place before `mount`. The DOM follows a report only
 * after `nextTick`.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, useTemplateRef } from 'vue'
import { mount } from '@tests/mount'
import LongList from './long-list.vue'
import NearView from './near-view.vue'
import { useNear } from './useNear'

const seen = (isIntersecting: boolean, width = 375) => ({ isIntersecting, boundingClientRect: { width } })

test('the last report from inside the document is used', async () => {
  let report: (entries: ReturnType<typeof seen>[]) => void = () => undefined
  class Observer {
    constructor(see: typeof report) {
      report = see
    }
    observe = () => undefined
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  let isNear = { value: true }
  mount({
    setup() {
      isNear = useNear(useTemplateRef('place'), { first: true })
      return () => h('div', { ref: 'place' })
    },
  })
  // Both entries come in one call. Taking the first one would give `false`.
  report([seen(false), seen(true)])
  expect(isNear.value).toBe(true)
  // With a width of 0 the entry is ignored, so the value stays `true` although `isIntersecting` is
  // `false`.
  report([seen(false, 0)])
  expect(isNear.value).toBe(true)
})

/** Each element that is watched, with what reports how it moves. */
function watchElements() {
  const reports = new Map<Element, (isIntersecting: boolean, place: object) => void>()
  class Observer {
    constructor(private see: (entries: object[]) => void) {}
    observe = (element: Element) =>
      reports.set(element, (isIntersecting, place) =>
        this.see([{ isIntersecting, boundingClientRect: { width: 375, ...place } }]),
      )
    /**
     * The map is shared by all observers of a test, so one disconnect silences them all, and
     * `reports.get(…)?.()` then does nothing.
     */
    disconnect = () => reports.clear()
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  return reports
}

test('a part of a long page is drawn when the user comes near, and then stays with all that was entered in it', async () => {
  const reports = watchElements()
  const page = mount({ render: () => h(NearView, { height: 300 }, () => h('input')) })
  const place = page.querySelector<HTMLElement>('.near-view') ?? expect.fail('no place')
  expect([place.style.height, place.childElementCount]).toEqual(['300px', 0])
  // Near first, then far. Both rounds expect the same, because the input must outlive the second
  // report.
  for (const isNear of [true, false]) {
    reports.get(place)?.(isNear, {})
    await nextTick()
    expect([place.style.height, place.childElementCount]).toEqual(['', 1])
  }
})

test('rows far from the screen only keep their space, and the nearest ones are drawn first when the user comes back', async () => {
  const reports = watchElements()
  const rows = Array.from({ length: 20 }, (_, id) => ({ id }))
  const page = mount({
    render: () =>
      h(
        LongList<{ id: number }>,
        { rows, rowKey: 'id' },
        { default: ({ row }: { row: { id: number } }) => h('i', row.id) },
      ),
  })
  const second = page.querySelectorAll<HTMLElement>('.long-list-group')[1] ?? expect.fail('no group')
  const texts = () => [...second.querySelectorAll('i')].map(({ textContent }) => textContent)
  const moves = async (isNear: boolean, top: number) => {
    reports.get(second)?.(isNear, { top, height: 870 })
    await nextTick()
  }
  await moves(true, 900)
  expect(texts()[0]).toBe('10')
  await expect.poll(texts).toHaveLength(10)
  await moves(false, -2000)
  expect([second.style.minHeight, texts()]).toEqual(['870px', []])
  // With a top of -1500 and a height of 870, the group ends at -630, above the screen. Its last
  // row, 19, is then the nearest.
  await moves(true, -1500)
  expect(texts().at(-1)).toBe('19')
  await expect.poll(texts).toHaveLength(10)
})
