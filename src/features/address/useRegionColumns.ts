import { ref } from 'vue'
import { noRegion, type Region } from './contract'
import { readRecords } from '@/platform/json'
import { request } from '@/services/request'
import { newestOnly } from '@/platform/newest'

export type RegionId = number | string

const provinces = 0
const depth = 3

/** The columns province, city and district, each depending on the choice before it. */
export function useRegionColumns() {
  const columns = ref<Region[][]>([[], [], []])
  const chosen = ref<RegionId[]>([])
  const state = ref<'loading' | 'lost' | 'ready'>('loading')
  const begin = newestOnly()
  const known = new Map<RegionId, Region[]>()
  let retry = () => load()

  async function regionsBelow(pid: RegionId): Promise<Region[]> {
    const found = known.get(pid)
    if (found) return found
    const { data } = await request('/api/address/lists', { pid })
    if (!Array.isArray(data)) throw new TypeError('no regions')
    const regions = readRecords(data, noRegion)
    known.set(pid, regions)
    return regions
  }

  /** Fills the columns from `from` on, choosing the wanted region in each, or the first. */
  async function load(from = provinces, wanted: readonly RegionId[] = []) {
    const isNewest = begin()
    retry = () => load(from, wanted)
    state.value = 'loading'
    chosen.value = chosen.value.slice(0, from)
    columns.value = columns.value.map((column, level) => (level < from ? column : []))
    try {
      for (let level = from; level < depth; level++) {
        const regions = await regionsBelow(chosen.value[level - 1] ?? provinces)
        if (!isNewest()) return
        const region = regions.find(({ id }) => String(id) === String(wanted[level])) ?? regions[0]
        if (!region) break
        columns.value[level] = regions
        chosen.value = [...chosen.value, region.id]
      }
      state.value = 'ready'
    } catch {
      if (isNewest()) state.value = 'lost'
    }
  }

  return { columns, chosen, state, load, retry: () => retry() }
}
