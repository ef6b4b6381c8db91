/*
 * Mounts BlockPlace around a small fake block and reads the minimum height that it sets. The fake
 * block pushes a reactive load into the injected `blockPlace`, and the first test walks that load
 * through its states, waiting a tick after each change because the style follows on the next
 * render. An IntersectionObserver stub decides when the place counts as in view.
 */
import { expect, test, vi } from 'vitest'
import { h, inject, nextTick, shallowReactive } from 'vue'
import { mount } from '@tests/mount'
import BlockPlace from './BlockPlace.vue'
import { blockPlace, type BlockLoad } from './useBlockLoad'

const inView = { isIntersecting: true, boundingClientRect: { width: 375 } }

test('a block only keeps a height while it has nothing to show: the usual one at first, later its own', async () => {
  // Holds the observer's callback once the place has built its observer, so that the test itself
  // can report the block as in view.
  let see = (_entries: object[]) => {}
  class Observer {
    constructor(follow: typeof see) {
      see = follow
    }
    observe = () => undefined
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  const load = shallowReactive<BlockLoad>({ busy: true, data: undefined })
  const Goods = {
    setup() {
      inject(blockPlace)?.push(load)
      return () => 'goods'
    },
  }
  const page = mount({ render: () => h(BlockPlace, { height: 260 }, { default: () => h(Goods) }) })
  see([inView])
  await nextTick()
  const place = page.querySelector<HTMLElement>('.block-place') ?? expect.fail('no block')
  expect(place.style.minHeight).toBe('260px')

  // An empty list counts as an answer, so the 260px go although there is little to show.
  Object.assign(load, { busy: false, data: [] })
  await nextTick()
  expect(place.style.minHeight).toBe('')
  expect(place.querySelector('[role=status]')).toBe(null)

  // On the next visit, the block shows what it has until the newest arrives.
  Object.assign(load, { busy: true })
  await nextTick()
  expect(place.querySelector('[role=status]')).toBe(null)
  Object.assign(load, { busy: false })
  await nextTick()

  // What was refused doesn't come any more.
  Object.assign(load, { data: undefined })
  await nextTick()
  expect(place.querySelector('[role=status]')).toBe(null)

  // jsdom has no layout.
  Object.defineProperty(place, 'offsetHeight', { value: 120 })
  Object.assign(load, { busy: true, data: undefined })
  await nextTick()
  // The block has shown something by now, so its own 120px count instead of the usual 260px.
  expect(place.style.minHeight).toBe('120px')
})

test('a block whose code is on its way keeps its usual height', async () => {
  class Observer {
    constructor(private follow: (entries: object[]) => void) {}
    observe = () => this.follow([inView])
    disconnect = () => undefined
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  // The slot renders an empty text and pushes no load, as a block does before its code has
  // arrived.
  const page = mount({ render: () => h(BlockPlace, { height: 260 }, { default: () => '' }) })
  await nextTick()
  expect(page.querySelector<HTMLElement>('.block-place')?.style.minHeight).toBe('260px')
})
