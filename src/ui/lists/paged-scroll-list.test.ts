/*
 * Puts a paged list into each of its states by hand and checks what the component shows and which
 * of the list's methods it calls. The observer reports at once that the end of the list is
 * visible, so loading more needs no scrolling. Further tests cover the scroll position, the reload
 * that rows can ask for and the content of an empty list.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h, inject, nextTick, reactive } from 'vue'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import { lostText } from '@/services/request'
import PagedScrollList from './paged-scroll-list.vue'
import { reloadRows } from './reloadRows'
import type { PagedList } from './usePagedList'

/** Reports at once that what it observes is visible. */
class Observer {
  constructor(private see: (entries: { isIntersecting: boolean }[]) => void) {}
  observe = () => this.see([{ isIntersecting: true }])
  disconnect = () => undefined
}

const waiting = { state: 'waiting' } as const
const failed = { state: 'failed', failure: '商品已下架' } as const

// Although the end is visible in every case, just a waiting list loads its next page by itself. A
// failed one waits for a tap on "重试", and one that needs a login offers that instead. With rows on
// the page, a failure takes a single line below them.
test.each<[string, Partial<PagedList<string>>, text: string, loads: string]>([
  ['waits for its next page', { ...waiting, rows: ['康宁'] }, '康宁', 'loadMore'],
  ['is loading', { state: 'loading', rows: ['康宁'] }, '康宁 加载中', ''],
  ['has ended', { state: 'ended', rows: ['康宁'] }, '康宁 没有更多了', ''],
  ['is empty', { state: 'ended', isEmpty: true }, '暂无客户', ''],
  ['was refused', failed, '商品已下架 返回首页 重试', 'retry'],
  ['got lost', { state: 'failed', failure: lostText }, `${lostText} 重试`, 'retry'],
  ['needs a login', { ...failed, needsLogin: true }, '商品已下架 去登录', ''],
  ['lacks a later page', { ...failed, rows: ['康宁'] }, '康宁 商品已下架，点击重试', 'retry'],
])('a list that %s says so, and loads what it can', async (_, state, text, loads) => {
  vi.stubGlobal('IntersectionObserver', Observer)
  relaunch({ path: '/', query: {} })
  const ways = { loadMore: vi.fn(), retry: vi.fn(), refresh: vi.fn(), reload: vi.fn() }
  const list: PagedList<string> = reactive({
    rows: [],
    state: 'ended',
    failure: '',
    needsLogin: false,
    lost: false,
    page: 1,
    isEmpty: false,
    isStale: false,
    ...ways,
    ...state,
  })
  const page = mount({
    render: () => h(PagedScrollList, { list, empty: '暂无客户' }, () => list.rows.map((row) => h('p', row))),
  })
  await nextTick()
  // A button within a paragraph is left out, since its text is already part of the paragraph's.
  const texts = [...page.querySelectorAll('p, button:not(p *)')].map((part) => part.textContent.trim())
  expect(texts.join(' ')).toBe(text)
  const buttons = [...page.querySelectorAll('button')]
  // Where there is no such button, nothing is tapped, and the calls counted below are those the
  // list made by itself.
  buttons.find(({ textContent }) => textContent.includes('重试'))?.click()
  const called = Object.entries(ways).filter(([, way]) => way.mock.calls.length)
  // The names are joined, so a second method that was called along with the expected one would
  // show up, too.
  expect(called.map(([name]) => name).join()).toBe(loads)
})

/** A list that shows all its rows. */
const wholeList = () =>
  reactive<PagedList<string>>({
    rows: ['康宁'],
    state: 'ended',
    failure: '',
    needsLogin: false,
    lost: false,
    page: 1,
    isEmpty: false,
    isStale: false,
    loadMore: vi.fn(),
    retry: vi.fn(),
    refresh: vi.fn(() => Promise.resolve()),
    reload: vi.fn(() => Promise.resolve()),
  })

test('rows for a new search begin at the top', async () => {
  vi.stubGlobal('IntersectionObserver', Observer)
  const list = wholeList()
  const page = mount({ render: () => h(PagedScrollList, { list, area: true }) })
  const area = page.querySelector('.paged-list') ?? expect.fail('no list')
  const scrolled = vi.fn()
  // The area gets its own function that records the calls, as there is no real scrolling to
  // measure.
  area.scrollTo = scrolled
  // The old rows are still there when they become stale, and the area goes to its top at that
  // moment, without waiting for the new ones.
  list.isStale = true
  await nextTick()
  expect(scrolled.mock.calls).toEqual([[0, 0]])
})

test('a row that turns out to be outdated can have the list loaded again, and the user stays at the same place', () => {
  vi.stubGlobal('IntersectionObserver', Observer)
  const list = wholeList()
  // The row gets the function by injection from the list around it, so it needs neither a prop nor
  // an event.
  const Row = defineComponent(() => {
    const reload = inject(reloadRows)
    return () => h('button', { onClick: reload }, '康宁')
  })
  const page = mount({ render: () => h(PagedScrollList, { list }, () => h(Row)) })
  page.querySelector('button')?.dispatchEvent(new Event('click'))
  // The list has both ways to load again, and a row must lead to `reload`; `refresh` isn't called.
  expect([list.reload, list.refresh].map((way) => vi.mocked(way).mock.calls.length)).toEqual([1, 0])
})

test('an empty list can offer what to do next, such as adding an address', () => {
  vi.stubGlobal('IntersectionObserver', Observer)
  const list = Object.assign(wholeList(), { rows: [], isEmpty: true })
  const page = mount({ render: () => h(PagedScrollList, { list }, { empty: () => h('button', '添加地址') }) })
  // The whole text of the page is compared, so the slot must stand alone, without a default text
  // beside it.
  expect(page.textContent).toBe('添加地址')
})
