import { onScopeDispose, reactive, watch } from 'vue'
import { isRecord } from '@/platform/json'
import { newestOnly } from '@/platform/newest'
import { startRetries } from '@/platform/retries'
import { isOnTop, onShow, useScreen } from '@/platform/screens'
import { hasChangedSince } from '@/services/changes'
import type { Endpoint, Reply } from '@/services/endpoint'
import { needsLogin, reasonOf, requestPage } from '@/services/request'
import { currentCustomer } from '@/services/session'

export interface PagedList<Row> {
  rows: Row[]
  state: 'waiting' | 'loading' | 'failed' | 'ended'
  /** Why the last page could not be loaded. */
  failure: string
  /** It has failed because the user has to log in. */
  needsLogin: boolean
  /** It has failed without an answer. */
  lost: boolean
  /** The last page loaded. */
  page: number
  /** Loaded and without rows. */
  isEmpty: boolean
  /** The rows still belong to the former filter, until those for the current one arrive. */
  isStale: boolean
  loadMore: () => Promise<void>
  /** Loads the failed page again. */
  retry: () => Promise<void>
  /** Loads again from the first page, with the current filter. */
  refresh: () => Promise<void>
  /** Loads all that is shown again, with the same filter. The user's place in the list stays. */
  reload: () => Promise<void>
}

type Filter<Fields> = Omit<Fields, 'page' | 'page_size'>

interface Options<Fields, Data, Extra extends object, Row> {
  /** The filter, read for the first page and kept for the others. */
  fields?: () => Filter<Fields>
  /** The fields that are different for all pages but the first. */
  later?: Partial<Filter<Fields>>
  /**
   * Identifies a row. One that arrives again on a later page, because others were added before it, then shows only once.
   * Without an `id`, all rows show, even equal ones, as with coupons. If the shop may send the whole list for every page, the
   * list needs an `id` to end.
   */
  id?: (row: Row) => string | number
  /** Rows per page; 10 by default. */
  size?: number
  /** Finds the rows; in `data.list` by default. */
  rows?: (reply: Reply<Data, Extra>) => Row[]
  /** Whether a page has loaded; without it, the endpoint decides. */
  succeeded?: (reply: Reply<Data, Extra>) => boolean
  /** Whether more pages follow. By default after a full page, and with an `id` even after an overfull one with new rows. */
  hasMore?: (reply: Reply<Data, Extra>, page: number) => boolean
  /**
   * For long lists whose rows hardly change, like goods: when the list shows again, it is only loaded after a change or a
   * minute. Any other list is loaded on every show.
   */
  lasting?: boolean
  /** When the filter changes, the rows stay until the new ones arrive, as in a search that follows each letter. */
  keepRows?: boolean
  /** Called after the rows of a page were added. */
  received?: (reply: Reply<Data, Extra>) => void
}

/** Milliseconds after which a lasting list that shows again is loaded again. */
const freshFor = 60_000

/**
 * A list that loads page by page, for `<paged-scroll-list :list="…">`. When the screen shows again, all that is shown is
 * quietly loaded again; if that fails, the rows stay. A lost page is asked for again after some seconds, when the connection
 * returns and when the screen shows again. On a refresh, the rows stay until the new ones arrive. When the filter or the user
 * changes, they go at once.
 */
export function usePagedList<Fields extends object, Data extends { list: object[] }, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  options?: Omit<Options<Fields, Data, Extra, Data['list'][number]>, 'rows'> & { rows?: undefined },
): PagedList<Data['list'][number]>
export function usePagedList<Fields extends object, Data, Extra extends object, Row extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  options: Options<Fields, Data, Extra, Row> & { rows: (reply: Reply<Data, Extra>) => Row[] },
): PagedList<Row>
export function usePagedList<Fields extends object, Data, Extra extends object, Row extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  options: Options<Fields, Data, Extra, Row> = {},
): PagedList<Row> {
  const { id, size = 10, succeeded = ({ code }) => code >= 0, rows = rowsInList } = options
  const begin = newestOnly()
  let fields: Filter<Fields> | undefined
  let asked = ''
  /** When the oldest rows were asked for. */
  let since = 0
  /** The arguments of the last load that wasn't quiet, for `retry`. */
  let wanted: Parameters<typeof load> = [1]

  // The type of `reactive` unwraps refs in the rows, too. They contain none, so the cast below is right.
  const list = reactive({
    rows: [] as Row[],
    state: 'waiting',
    failure: '',
    needsLogin: false,
    lost: false,
    page: 0,
    get isEmpty(): boolean {
      return !list.rows.length && (list.state === 'ended' || list.isStale)
    },
    isStale: false,
    loadMore: () => load(list.page + 1),
    retry: () => load(...wanted),
    refresh: () => load(1),
    reload: () => load(1, list.page),
  }) as PagedList<Row>

  const clear = () => Object.assign(list, { rows: [], page: 0, isStale: false })

  function readFilter() {
    fields = options.fields?.()
    const before = asked
    asked = JSON.stringify(fields) ?? ''
    if (asked === before) return
    if (options.keepRows && list.page) list.isStale = true
    else clear()
  }

  const fieldsOf = (page: number) => (page > 1 && fields ? { ...fields, ...options.later } : fields)

  function newOf(arrived: Row[]) {
    if (!id) return arrived
    const keyOf = (row: Row) => id(row) || JSON.stringify(row)
    const known = new Set(list.rows.map(keyOf))
    return arrived.filter((row) => !known.has(keyOf(row)))
  }

  /** How many pages in a row had no new rows. */
  let withoutNews = 0

  /** The shop sends all rows at once, or pages of its own size. */
  let hasOwnPages = false

  /** Adds the rows of the next page. Returns whether more pages follow. */
  function add(reply: Reply<Data, Extra>) {
    const arrived = succeeded(reply) ? rows(reply) : []
    const found = newOf(arrived)
    const isFuller = id !== undefined && !options.hasMore && arrived.length > size
    hasOwnPages ||= isFuller
    list.rows = [...list.rows, ...found]
    list.page += 1
    const isFull = arrived.length === size || (isFuller && found.length > 0)
    const hasMore = options.hasMore?.(reply, list.page) ?? isFull
    withoutNews = found.length ? 0 : withoutNews + 1
    // Rows that were added meanwhile can push whole pages back. After five pages without new rows, the shop seems to send the
    // same ones for ever.
    list.state = hasMore && withoutNews < 5 ? 'waiting' : 'ended'
    if (succeeded(reply)) options.received?.(reply)
    return list.state === 'waiting'
  }

  /** Loads a page. With `shown`, loads that many pages from the first on, with the same filter. */
  async function load(page: number, shown = 0, isQuiet = false) {
    const isNewest = begin()
    const before = { since, state: list.state === 'ended' ? list.state : 'waiting' } as const
    if (page === 1) {
      const keepsFilter = shown && list.page
      if (!keepsFilter) readFilter()
      since = Date.now()
    }
    // With a new filter, the user begins at the top.
    const hasCurrentPages = list.page > 0 && !list.isStale
    const length = hasCurrentPages ? Math.max(shown, 1) : 1
    if (!isQuiet) wanted = [page, shown]
    // A list that has ended shows no sign of loading while it is loaded again.
    if (!hasCurrentPages || list.state !== 'ended') list.state = 'loading'

    const replies = await Promise.all(
      Array.from({ length }, (_, index) =>
        requestPage(endpoint, fieldsOf(page + index), { page: page + index, page_size: size }),
      ),
    )
    if (!isNewest()) return

    // A shop with pages of its own size may refuse the page after its last one. If it refuses others, too, it has been asked
    // too often.
    const isBehind = (reply: Reply<Data, Extra>, index: number) =>
      hasOwnPages && page + index > 1 && index === length - 1 && reply.answered
    const failed = replies.find((reply, index) => !succeeded(reply) && !isBehind(reply, index))
    list.lost = failed !== undefined && !failed.answered
    if (list.lost) retries.lost()
    else retries.answered()
    if (failed) {
      if (isQuiet) return void ({ since, state: list.state } = before)
      if (list.isStale) clear()
      list.needsLogin = needsLogin(failed)
      list.failure = reasonOf(failed, '加载失败，请稍后重试')
      list.state = 'failed'
      return
    }
    list.needsLogin = false
    if (page === 1) clear()
    replies.every(add)
  }

  const screen = useScreen()
  const isOutdated = () => !options.lasting || hasChangedSince(since) || Date.now() - since > freshFor
  const update = () => void load(1, list.page, !list.isStale)
  function tryAgain() {
    if (!list.lost || !isOnTop(screen)) return
    if (list.state === 'failed') void list.retry()
    else if (list.page && isOutdated()) update()
  }
  const retries = startRetries(tryAgain)
  /** The first rows load as soon as the end of the list is in view. */
  onShow(() => (list.page && isOutdated() ? update() : tryAgain()))
  onScopeDispose(retries.stop)

  // One user's data must not be shown to the next. The list then loads as soon as its end is in view.
  watch(currentCustomer, () => {
    begin()
    clear()
    list.state = 'waiting'
  })

  return list
}

const rowsInList = ({ data }: { data: unknown }) =>
  isRecord(data) && Array.isArray(data.list) ? data.list : []
