import { shallowReactive } from 'vue'
import type { Filter } from './filters'

/** What a list is narrowed by, and what is typed in its drawer. */
export interface ListFilter<Values extends Filter = Filter> {
  /** What counts; the list is asked with it. */
  values: Values
  /** What the drawer shows. It counts from "确定" on. */
  typed: Values
  isOpen: boolean
  /** Something is chosen that counts. Marks "筛选". */
  readonly isNarrowed: boolean
  /** The drawer opens with what counts. */
  open: () => void
  show: (isOpen: boolean) => void
  choose: (changes: Filter) => void
  /** The button "重置". */
  reset: () => void
  /** Lets changes count. */
  take: (changes: Filter) => void
}

interface Options<Values> {
  /** What counts when the screen opens; what leaves the list open unless given. */
  first?: Values
  /** What "重置" leaves as it is. */
  keeps?: (keyof Values)[]
}

/** The filter of a list, for `<filter-drawer>` and the bars with "筛选". `initial` leaves the list open. */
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
