import { computed, ref } from 'vue'
// The list's code then comes along with the screen's.
import '@/components/paged-scroll-list/paged-scroll-list.vue'
import type { PagingHandle } from '@/components/paged-scroll-list/pagingHandle'
import type { Data, Path, Reply } from '@/contract/endpoints'
import { showToast } from '@/platform/dialogs'
import { isRecord, listOf } from '@/platform/json'
import { requestPage, type PageFields } from '@/services/api'
import { newestOnly } from '@/services/newest'
import { tellLoss } from './useAction'

/** What a row is where the endpoint answers with `data.list`. */
type Listed<P extends Path> = Data<P> extends { list: (infer Row)[] } ? Row : never

interface PagedListOptions<P extends Path, Row> {
  /** The filter. It is read for the first page; the later ones repeat it. */
  fields?: () => PageFields<P>
  /** Where the rows are, unless in `data.list`. */
  rows?: (reply: Reply<P>) => Row[] | undefined
  /** What counts as success, unless `code` 0 does. */
  succeeded?: (reply: Reply<P>) => boolean
  /** Whether there are pages after this one, unless a full page says so. */
  hasMore?: (reply: Reply<P>, page: number) => boolean
  /** Takes what else a page brings, once its rows are there. */
  received?: (reply: Reply<P>, page: number) => void
}

/**
 * The rows of a `<paged-scroll-list @get-data="getData">`. They always belong to the filter last asked for: with another
 * one they go at once, with the same one they stay until newer ones have come.
 */
export function usePagedList<P extends Path, Row = Listed<P>>(
  path: P,
  options: PagedListOptions<P, Row> = {},
) {
  const { succeeded = ({ code }) => code === 0 } = options
  const isRows = listOf<Row>()

  const loaded = ref<Row[]>()
  const rows = computed({
    get: () => loaded.value ?? [],
    set: (value) => {
      loaded.value = value
    },
  })
  const settled = ref(false)
  const begin = newestOnly()
  let fields: PageFields<P> | undefined
  let paging: PagingHandle | undefined

  function readFilter() {
    const before = JSON.stringify(fields)
    fields = options.fields?.()
    if (JSON.stringify(fields) !== before) loaded.value = undefined
  }

  async function getData(handle: PagingHandle) {
    const isNewest = begin()
    const { num, size } = handle
    paging = handle
    if (num === 1) readFilter()
    try {
      const reply = await requestPage(path, fields, { page: num, page_size: size })
      if (isNewest()) take(reply, handle)
    } catch (error) {
      if (!isNewest()) return
      handle.endErr()
      tellLoss(error)
    } finally {
      if (isNewest()) settled.value = true
    }
  }

  function take(reply: Reply<P>, { num, endSuccess, endErr }: PagingHandle) {
    if (!succeeded(reply)) {
      if (num === 1) loaded.value = undefined
      showToast({ title: reply.message })
      return endErr()
    }
    const found = options.rows ? options.rows(reply) : isRecord(reply.data) && reply.data.list
    const page = isRows(found) ? found : []
    loaded.value = num === 1 ? page : [...rows.value, ...page]
    endSuccess(page.length, options.hasMore?.(reply, num))
    options.received?.(reply, num)
  }

  return {
    rows,
    /** There is nothing to show: time for the empty state. */
    isEmpty: computed(() => loaded.value?.length === 0),
    /** The first load has ended, well or not. */
    settled,
    getData,
    /** Loads from the first page on, with the filter as it is now. */
    refresh: () => paging?.resetUpScroll(),
  }
}
