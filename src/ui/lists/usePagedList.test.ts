/*
 * Tests paged loading against a fake `fetch` whose answers each test gives by hand, in any order.
 * Every request adds an entry to `asked` and, at the same index, a function to `answers`; calling
 * it settles that request and gives the list time to react. The end of the list counts as visible
 * at once, so further pages are requested without scrolling. An answer can only be given after its
 * request was made: `answers[n]?.()` silently does nothing before that.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, ref, type App } from 'vue'
import { relaunch } from '@/platform/screens'
import { noteChange } from '@/services/changes'
import { endpoint, typed } from '@/services/endpoint'
import { lostText } from '@/services/request'
import { changeCustomer } from '@/services/session'
import PagedScrollList from './paged-scroll-list.vue'
import { usePagedList, type PagedList } from './usePagedList'

const regions = endpoint('/api/address/lists', { fields: typed<{ pid: number }>(), data: [{ name: '' }] })

/** Reports the end of the list as visible at once, so that every page is loaded as early as possible. */
class EndInSight {
  constructor(private readonly see: (entries: { isIntersecting: boolean }[]) => void) {}
  observe = () => queueMicrotask(() => this.see([{ isIntersecting: true }]))
  disconnect = () => undefined
}

/**
 * A timer runs after the pending promise steps, so the list has handled an answer and asked for
 * its next page by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 5))

/** The requests, as "filter/page". */
let asked: string[]
/** Answers to the requests: a row for each letter; `null` for no page, and without an argument the request is lost. */
let answers: ((names?: string | null) => Promise<unknown>)[]

let app: App
// Unmounting also stops the retries of the list. Otherwise an `online` event in a later test could
// still reach it.
afterEach(() => app.unmount())

beforeEach(() => {
  asked = []
  answers = []
  // A test of a different file may have noted a change at a faked time.
  vi.spyOn(Date, 'now').mockReturnValueOnce(0)
  noteChange()
  // Closes the screens of earlier tests, with all that they still wanted to open.
  relaunch({ path: '/', query: {} })
  vi.stubGlobal('IntersectionObserver', EndInSight)
  vi.stubGlobal('fetch', (_: string, { body }: { body: string }) => {
    const fields = new URLSearchParams(body)
    expect(fields.get('page_size')).toBe('2')
    asked.push(`${fields.get('pid')}/${fields.get('page')}`)
    return new Promise((resolve, reject) => {
      answers.push((names) => {
        // With `null`, `data` is undefined and `JSON.stringify` leaves it out of the answer. All
        // rows have the same `id`, so the tests tell them apart by name.
        const data = names?.split('').map((name) => ({ id: 1, name }))
        // Unlike a real `Response`, it is read before the next timer, however busy the machine is.
        if (names !== undefined) resolve({ text: () => Promise.resolve(JSON.stringify({ code: 0, data })) })
        else reject(new TypeError('Failed to fetch'))
        return settled()
      })
    })
  })
})

/** A list of regions in pages of two, filtered by `pid`. */
async function openList(
  options: {
    keepRows?: boolean
    lasting?: boolean
    later?: { pid: number }
    id?: (row: { name: string }) => string
  } = {},
) {
  const pid = ref(1)
  let list: PagedList<{ name: string }> | undefined
  const names = () => list?.rows.map(({ name }) => name).join('') ?? ''
  const screen = document.createElement('div')
  app = createApp({
    setup() {
      const opened = usePagedList(regions, {
        fields: () => ({ pid: pid.value }),
        size: 2,
        // Stands before the spread, so that a test can pass `id: undefined` to let equal rows
        // through.
        id: ({ name }) => name,
        ...options,
        rows: ({ data }) => data,
      })
      list = opened
      return () => h(PagedScrollList, { list: opened }, names)
    },
  })
  app.mount(screen)
  if (!list) throw new Error('no list')
  // The first page has been requested after this, so callers can begin with `answers[0]`.
  await settled()
  return { pid, names, refresh: list.refresh, reload: list.reload, screen }
}

test('each page is loaded once, until a short one', async () => {
  const { screen } = await openList()
  await answers[0]?.('ab')
  // One row is less than the page size of 2, so the list ends without a third request.
  await answers[1]?.('c')
  expect(asked).toEqual(['1/1', '1/2'])
  expect(screen.textContent).toContain('abc没有更多了')
})

test('a row that others have pushed to a later page shows once', async () => {
  const { names } = await openList()
  await answers[0]?.('ab')
  // Whether a page is full depends on the rows that arrived, not on the new ones. `bc` has two, so
  // page 3 is requested although only `c` is added.
  await answers[1]?.('bc')
  expect(names()).toBe('abc')
  expect(asked).toEqual(['1/1', '1/2', '1/3'])
})

test('a list goes on after pages that others have pushed back', async () => {
  const { names } = await openList()
  // Pages 3 and 4 bring nothing new and raise `withoutNews` to 2. That is below the limit of 5, so
  // page 5 is still requested.
  for (const [index, page] of ['ab', 'cd', 'ab', 'cd', 'e'].entries()) await answers[index]?.(page)
  expect(names()).toBe('abcde')
})

test('without an id, all rows show, even equal ones', async () => {
  const { names } = await openList({ id: undefined })
  for (const [index, page] of ['aa', 'aa', 'aa', 'b'].entries()) await answers[index]?.(page)
  expect(names()).toBe('aaaaaab')
})

// Three rows are overfull for a size of 2, which promises more only while some are new: the second
// `abc` ends the list. After an overfull page, an answered page 2 that doesn't count as loaded
// ends it, too, instead of failing. Six times `ab` is one page with news and five without, which
// reaches the limit.
test.each([
  ['all rows each time', ['abc', 'abc']],
  ['all rows, and no page behind them', ['abc', null]],
  ['the same page for ever', Array<string>(6).fill('ab')],
])('a list ends when the shop sends %s', async (_, pages) => {
  const { names, screen } = await openList()
  for (const [index, page] of pages.entries()) await answers[index]?.(page)
  expect(screen.textContent).toContain('没有更多了')
  expect(names()).toBe(pages[0])
  expect(asked).toHaveLength(pages.length)
})

test('a lost page can be loaded again', async () => {
  const { names, screen } = await openList()
  await answers[0]?.('ab')
  await answers[1]?.()
  expect(asked).toEqual(['1/1', '1/2'])
  expect(screen.textContent).toContain('网络异常，点击重试')
  // `wanted` still holds page 2, so only that page is loaded again and `ab` stays.
  screen.querySelector('button')?.click()
  await answers[2]?.('c')
  expect(asked).toEqual(['1/1', '1/2', '1/2'])
  expect(names()).toBe('abc')
})

test('a new filter applies from the next refresh, and answers to the old one are dropped', async () => {
  const { pid, names, refresh } = await openList()
  // Page 2 is still requested with filter 1, because the filter is only read when page 1 is
  // loaded.
  pid.value = 2
  await answers[0]?.('ab')
  expect(asked).toEqual(['1/1', '1/2'])
  void refresh()
  expect(names()).toBe('')
  await answers[2]?.('x')
  // This answer belongs to the load that the refresh has replaced, so `isNewest()` is false and
  // `cd` is dropped.
  await answers[1]?.('cd')
  expect(asked).toEqual(['1/1', '1/2', '2/1'])
  expect(names()).toBe('x')
})

test('a search that follows each letter keeps what it shows until the last answer', async () => {
  const { pid, names, refresh, screen } = await openList({ keepRows: true })
  await answers[0]?.('a')
  const search = (filter: number) => {
    pid.value = filter
    void refresh()
  }
  search(2)
  search(3)
  await answers[1]?.('b')
  expect(names()).toBe('a')
  await answers[2]?.('')
  expect(screen.textContent).toBe('暂无数据')
  search(4)
  // The empty rows are stale now, which keeps `isEmpty` true while search 4 is loading.
  await settled()
  expect(screen.textContent).toBe('暂无数据')
  await answers[3]?.()
  expect(screen.textContent).toContain(lostText)
  search(5)
  await answers[4]?.('c')
  search(6)
  // The row `c` belongs to filter 5. Stale rows are cleared on failure, unlike those of a refresh
  // with the same filter.
  await answers[5]?.()
  expect(names()).toBe('')
})

test('a failed refresh keeps the rows', async () => {
  const { names, refresh } = await openList()
  await answers[0]?.('a')
  void refresh()
  await answers[1]?.()
  expect(names()).toBe('a')
})

test('a reload keeps all that was shown, and the list goes on from there', async () => {
  const { names, reload } = await openList()
  await answers[0]?.('ab')
  await answers[1]?.('cd')
  // Request 2, for page 3, is still open and never gets an answer. The reload replaces it and asks
  // for pages 1 and 2 together, as requests 3 and 4.
  void reload()
  // Page 2 answers first, but `Promise.all` keeps the order of the requests, so `xa` is added
  // before `bc`.
  await answers[4]?.('bc')
  await answers[3]?.('xa')
  expect(names()).toBe('xabc')
  await answers[5]?.('d')
  expect(asked).toEqual(['1/1', '1/2', '1/3', '1/1', '1/2', '1/3'])
  expect(names()).toBe('xabcd')
})

test('in pages of the shop’s own size, a list ends at a page that is gone', async () => {
  const { names, reload, screen } = await openList()
  await answers[0]?.('abc')
  await answers[1]?.('d')
  void reload()
  await answers[2]?.('abd')
  // After the overfull `abc`, the last page of a reload may be refused. It then adds no rows and
  // ends the list.
  await answers[3]?.(null)
  expect(names()).toBe('abd')
  expect(screen.textContent).toContain('没有更多了')
})

test('lost pages are asked for again when the connection returns, and the user’s place in the list stays', async () => {
  const { names, reload } = await openList()
  await answers[0]?.('ab')
  await answers[1]?.()
  window.dispatchEvent(new Event('online'))
  await answers[2]?.('cd')
  await answers[3]?.('')
  void reload()
  // The reload covers three pages, the empty one included. A single lost page fails all of it, and
  // the old rows stay.
  for (const [index, names] of ['ab', undefined, ''].entries()) await answers[4 + index]?.(names)
  // `wanted` is `[1, 3]` by now, so all three pages are requested again, as requests 7 to 9.
  window.dispatchEvent(new Event('online'))
  for (const [index, names] of ['ab', 'ce', ''].entries()) await answers[7 + index]?.(names)
  expect(names()).toBe('abce')
})

/** The app comes back to the foreground after some seconds. */
async function showAfter(seconds: number) {
  // `Date.now()` may already be mocked by an earlier call, so the times add up: 30 and then 60
  // seconds make 90.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + seconds * 1000)
  document.dispatchEvent(new Event('visibilitychange'))
  await settled()
}

test('a list that shows again loads all the pages that it showed before', async () => {
  const { names } = await openList({ later: { pid: 0 } })
  await answers[0]?.('ab')
  await answers[1]?.('c')
  await showAfter(1)
  await answers[2]?.('xa')
  await answers[3]?.('b')
  expect(names()).toBe('xab')
  expect(asked).toEqual(['1/1', '0/2', '1/1', '0/2'])
})

test('a lasting list that shows again is loaded after a minute or a change', async () => {
  const { pid, names } = await openList({ lasting: true })
  await answers[0]?.('ab')
  await answers[1]?.('c')
  await showAfter(30)
  expect(asked).toHaveLength(2)

  // The new filter applies from the next refresh.
  pid.value = 2
  // Now 90 seconds have passed since the load, more than the 60 allowed. The pages shown are
  // loaded with the filter they had, so `asked` has no entry for filter 2.
  await showAfter(60)
  expect(names()).toBe('abc')
  await answers[2]?.('xa')
  await answers[3]?.('b')
  expect(names()).toBe('xab')

  noteChange()
  await showAfter(1)
  // This load is quiet: when it fails, the former `since` and state are put back and the rows
  // stay.
  await answers[4]?.()
  await answers[5]?.()
  expect(names()).toBe('xab')
  expect(asked.slice(2)).toEqual(['1/1', '1/2', '1/1', '1/2'])
})

test('a salesman’s next customer sees no row of the last one', async () => {
  const { names } = await openList()
  await answers[0]?.('ab')
  await answers[1]?.('c')
  changeCustomer({ username: 'kangning', nickname: '康宁大药房' })
  // The list had ended, but the change of customer clears it and sets it to `waiting`. Its end is
  // in view, so page 1 is requested.
  await settled()
  expect(names()).toBe('')
  await answers[2]?.('x')
  expect(names()).toBe('x')
  expect(asked).toEqual(['1/1', '1/2', '1/1'])
})
