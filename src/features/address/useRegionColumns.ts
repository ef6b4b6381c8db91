import { ref } from 'vue'
import { newestOnly } from '@/platform/newest'
import { hasSpoken, inquire } from '@/services/request'
import { regionList, type Region } from './contract'

export type RegionId = number | string

const provinces = 0
const districts = 2

/** The columns province, city and district, each depending on the choice before it. A `depth` of 2 ends with the city. */
export function useRegionColumns(depth = 3) {
  const columns = ref<Region[][]>(Array.from({ length: depth }, () => []))
  const chosen = ref<number[]>([])
  const state = ref<'loading' | 'lost' | 'ready'>('loading')
  const begin = newestOnly()
  const known = new Map<number, Region[]>()
  let retry = () => load()

  /** Absent when they could not be loaded. */
  async function regionsBelow(pid: number, level: number) {
    const found = known.get(pid)
    if (found) return found
    const { code, data, ...reply } = await inquire(regionList, { pid })
    if (code >= 0 && data) known.set(pid, data)
    // Some cities have no districts. The shop may then refuse to list them. Without a reason or a list, a refusal may also come from
    // an overloaded server.
    else if (level === districts && reply.answered && (data || hasSpoken(reply))) return data ?? []
    return known.get(pid)
  }

  /** Fills the columns from `from` on, choosing the wanted region in each, or the first. */
  async function load(from = provinces, wanted: readonly RegionId[] = []) {
    const isNewest = begin()
    retry = () => load(from, wanted)
    state.value = 'loading'
    chosen.value = chosen.value.slice(0, from)
    columns.value = columns.value.map((column, level) => (level < from ? column : []))
    for (let level = from; level < depth; level++) {
      const regions = await regionsBelow(chosen.value[level - 1] ?? provinces, level)
      if (!isNewest()) return
      if (!regions) {
        state.value = 'lost'
        return
      }
      const region = regions.find(({ id }) => String(id) === String(wanted[level])) ?? regions[0]
      if (!region) break
      columns.value[level] = regions
      chosen.value = [...chosen.value, region.id]
    }
    state.value = 'ready'
  }

  return { columns, chosen, state, load, retry: () => retry() }
}
