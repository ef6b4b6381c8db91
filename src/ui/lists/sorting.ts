/** A way to sort a list. */
export interface SortTab {
  name: string
  /** The field to sort by; empty for the shop's own order. */
  order: string
  /** Each further tap turns the direction. */
  turns?: boolean
}

/** The fields that a list is requested with. */
export interface Sorting {
  order: string
  sort: '' | 'asc' | 'desc'
}

/** What a tap on a tab leads to. */
export function tapTab({ order, turns }: SortTab, now: Sorting): Sorting {
  if (turns) return { order, sort: now.order === order && now.sort === 'asc' ? 'desc' : 'asc' }
  return { order, sort: order && 'desc' }
}
