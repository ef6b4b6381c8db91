import { reactive, ref } from 'vue'
import type { Reply } from '@/services/endpoint'
import { useLoad, type LoadOptions } from '@/ui/states/useLoad'
import type { PagedList } from './usePagedList'

/** A list that the shop sends all at once, for `<paged-scroll-list :list="…">`. Its rows stay until the new ones arrive. */
export function useWholeList<Row extends object>(
  ask: () => Promise<Reply<Row[]>>,
  options: LoadOptions<Row[], object> = {},
): PagedList<Row> {
  const all = useLoad(ask, options)
  const isRefreshed = ref(false)

  async function load(refreshes: boolean) {
    isRefreshed.value = refreshes
    await all.load()
    if (!all.busy) isRefreshed.value = false
  }

  const list = reactive({
    get rows() {
      return all.data ?? []
    },
    get state() {
      // Rows that are there show no sign of being loaded again, unless the user refreshes them.
      if (all.busy && (!all.data || isRefreshed.value)) return 'loading'
      if (all.failure !== undefined) return 'failed'
      return all.data ? 'ended' : 'waiting'
    },
    get failure() {
      return all.failure ?? ''
    },
    get needsLogin() {
      return all.needsLogin
    },
    get lost() {
      return all.lost
    },
    get page() {
      return all.data ? 1 : 0
    },
    get isEmpty(): boolean {
      return !list.rows.length && list.state === 'ended'
    },
    get isStale() {
      return all.busy && isRefreshed.value && all.data !== undefined
    },
    loadMore: () => load(false),
    retry: () => load(false),
    refresh: () => load(true),
    reload: () => load(false),
  }) as PagedList<Row>
  return list
}
