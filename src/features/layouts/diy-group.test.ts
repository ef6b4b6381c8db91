/*
 * Checks how `DiyGroup` turns the entries of a layout into places on the page. Before each test,
 * simple components take over some keys of the shared `blocks` table, and `show` mounts a group
 * whose layout sits in a `shallowRef`, so a test can swap the whole layout. Since `Words` prints
 * its instance number, the texts also tell whether a block was kept or created anew.
 */
import { defineAsyncComponent, h, nextTick, shallowRef, type Component } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { appState } from '@/services/appState'
import { blocks } from './blocks'
import { noGlobal, type DiyEntry } from './contract'
import DiyGroup from './diy-group.vue'

/** Shows its title, and which instance it is. */
let created = 0
const Words = {
  props: ['value'],
  setup(props: { value: { title: string } }) {
    // Counted in `setup`, which runs once per instance: a re-render keeps the number, a replaced
    // block gets the next one.
    const instance = ++created
    return () => `${props.value.title}#${instance}`
  },
}
const Broken = () => {
  throw new Error('broken block')
}
/**
 * The loader's promise never settles, so this block stays in the loading state for good.
 */
const Silent = defineAsyncComponent(() => new Promise<Component>(() => undefined))

/**
 * A copy is needed because `beforeEach` writes into `blocks` itself.
 */
const real = { ...blocks }

beforeEach(() => {
  created = 0
  appState.addonIsExit = {}
  Object.assign(blocks, {
    Title: { view: Words },
    Search: { view: Words, addon: 'search' },
    Text: { view: Broken },
    Notice: { view: Silent },
  })
})
afterEach(() => Object.assign(blocks, real))

const title = (words: string): DiyEntry => ({ controller: 'Title', title: words })

function show(...value: DiyEntry[]) {
  const diyData = shallowRef({ global: noGlobal, value })
  const page = mount({ render: () => h(DiyGroup, { diyData: diyData.value }) })
  const texts = () => [...(page.firstElementChild?.children ?? [])].map(({ textContent }) => textContent)
  /** Whether there is anything at each place. */
  const shown = () =>
    [...(page.firstElementChild?.children ?? [])].map((place) => place.childElementCount > 0)
  return { diyData, texts, shown }
}

test('a block that is broken, unknown, switched off or still loading leaves an empty place', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const search = { controller: 'Search', title: 'b' }
  const { texts } = show(
    title('a'),
    { controller: 'Text' },
    { controller: 'Notice' },
    { controller: 'constructor' },
    {},
    search,
    title('c'),
  )
  // Plain objects inherit the name `constructor`, so a bare lookup in a table would find a
  // function there. `Search` is empty because its add-on is off.
  await vi.waitFor(() => expect(texts()).toEqual(['a#1', '', '', '', '', '', 'c#2']))
  appState.setAddonIsexit({ search: 1 })
  await nextTick()
  // Only the sixth place changes: `Search` is created third, while `a#1` and `c#2` keep their
  // instances.
  expect(texts()).toEqual(['a#1', '', '', '', '', 'b#3', 'c#2'])
})

test('a block shows while its own add-on is on', async () => {
  const addons = {
    Coupon: 'coupon',
    Notes: 'notes',
    Seckill: 'seckill',
    Pintuan: 'pintuan',
    Groupbuy: 'groupbuy',
    Pinfan: 'pinfan',
    Bargain: 'bargain',
    Presale: 'presale',
    Wholesale: 'wholesale',
  }
  // Nobody scrolls near the blocks, so they load nothing.
  vi.stubGlobal(
    'IntersectionObserver',
    vi.fn(
      class {
        observe = vi.fn()
        disconnect = vi.fn()
      },
    ),
  )
  const controllers = Object.keys(addons)
  const { shown } = show(...controllers.map((controller) => ({ controller })))
  await vi.waitFor(() => expect(shown()).toHaveLength(controllers.length))
  for (const [controller, addon] of Object.entries(addons)) {
    // Replaces the whole record, so the add-on of the previous round is off again and just one
    // block may show.
    appState.addonIsExit = { [addon]: 1 }
    await nextTick()
    expect(shown().flatMap((isShown, place) => (isShown ? controllers[place] : []))).toEqual([controller])
  }
})

test('a new layout updates the blocks that stay, and replaces those of another kind', async () => {
  appState.setAddonIsexit({ search: 1 })
  const { diyData, texts } = show(title('a'), title('b'), title('c'))
  diyData.value = { global: noGlobal, value: [title('b'), title('a'), { controller: 'Search', title: 'c' }] }
  await nextTick()
  // Position and kind decide: the first two places keep instances 1 and 2 and only take new
  // titles, while the third turns from `Title` into `Search` and gets instance 4.
  expect(texts()).toEqual(['b#1', 'a#2', 'c#4'])
})
