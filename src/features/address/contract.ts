import { optional } from '../../platform/json.ts'
import { endpoint, typed } from '../../services/endpoint.ts'

export type Region = typeof noRegion
const noRegion = { id: 0, name: '' }

/** The regions below `pid`; 0 for the provinces. */
export const regionList = endpoint('/api/address/lists', {
  fields: typed<{ pid: number }>(),
  data: optional([noRegion]),
})
