import { computed, ref } from 'vue'
// Loads the list's chunk together with the screen's.
import './paged-scroll-list.vue'
import type { PagingHandle } from './pagingHandle'
import type { Path, Reply } from '@/services/endpoint'
import { showToast } from '@/platform/dialogs'
import { isRecord, readRecords } from '@/platform/json'
import { requestPage, type PageFields } from '@/services/request'
import { newestOnly } from '@/platform/newest'
import { tellLoss } from '@/ui/form/useAction'

interface PagedListOptions<P extends Path> {
  /** The filter, read for the first page and kept for the others. */
  fields?: () => PageFields<P>
  /** Finds the rows; in `data.list` unless given. */
  rows?: (reply: Reply<P>) => unknown
  /** `code` 0 unless given. */
  succeeded?: (reply: Reply<P>) => boolean
  /** Whether more pages follow; after a full page unless given. */
  hasMore?: (reply: Reply<P>, page: number) => boolean
  /** Called after the rows of a page were added. */
  received?: (reply: Reply<P>, page: number) => void
}

/**
 * The rows for `<paged-scroll-list @get-data="getData">`. On a refresh they stay until the new ones arrive, but with a
 * changed filter they go at once.
 */
export function usePagedList<P extends Path, Row extends object>(
  path: P,
  /** An example, by which the rows are read. */
  usual: Required<Row>,
  options: PagedListOptions<P> = {},
) {
  const { succeeded = ({ code }) => code === 0 } = options

  const loaded = ref<Required<Row>[]>()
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
    const page = readRecords(found, usual)
    loaded.value = num === 1 ? page : [...rows.value, ...page]
    endSuccess(Array.isArray(found) ? found.length : 0, options.hasMore?.(reply, num))
    options.received?.(reply, num)
  }

  return {
    rows,
    /** Loaded and without rows. */
    isEmpty: computed(() => loaded.value?.length === 0),
    /** The first load has ended, successfully or not. */
    settled,
    getData,
    /** Reloads from the first page with the current filter. */
    refresh: () => paging?.resetUpScroll(),
  }
}
