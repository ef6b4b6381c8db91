import { shallowReactive } from 'vue'
import type { Filter } from './filters'

/** What a list is narrowed by, and what is typed in its drawer. */
export interface ListFilter<Values extends Filter = Filter> {
  /** The applied filter, with which the list is loaded. */
  values: Values
  /** What the drawer shows. "确定" applies it. */
  typed: Values
  isOpen: boolean
  /** The applied filter narrows the list. Marks "筛选". */
  readonly isNarrowed: boolean
  /** Opens the drawer with the applied filter. */
  open: () => void
  show: (isOpen: boolean) => void
  choose: (changes: Filter) => void
  /** The button "重置". */
  reset: () => void
  /** Applies changes. */
  take: (changes: Filter) => void
}

interface Options<Values> {
  /** The filter when the screen opens; `initial` by default. */
  first?: Values
  /** What "重置" leaves as it is. */
  keeps?: (keyof Values)[]
}

/** The filter of a list, for `<filter-drawer>` and the bars with "筛选". `initial` shows the whole list. */
export function useFilter<Values extends Filter>(
  initial: Values,
  { first = initial, keeps = [] }: Options<Values> = {},
): ListFilter<Values> {
  const filter: ListFilter<Values> = shallowReactive({
    values: first,
    typed: first,
    isOpen: false,
    get isNarrowed() {
      return Object.entries(initial).some(([field, open]) => {
        const value = String(filter.values[field] ?? '')
        return value !== '' && value !== String(open)
      })
    },
    open() {
      filter.typed = filter.values
      filter.isOpen = true
    },
    show(isOpen: boolean) {
      filter.isOpen = isOpen
    },
    choose(changes: Filter) {
      filter.typed = { ...filter.typed, ...changes }
    },
    reset() {
      const kept = Object.fromEntries(keeps.map((field) => [field, filter.typed[field]]))
      filter.typed = { ...initial, ...kept }
    },
    take(changes: Filter) {
      filter.choose(changes)
      filter.values = { ...filter.values, ...changes }
    },
  })
  return filter
}
