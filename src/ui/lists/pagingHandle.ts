/** A request by the list for one page, and the ways to answer it. */
export interface PagingHandle {
  /** The page number, from 1. */
  num: number
  size: number
  /** Loaded, with this many rows. Fewer than `size` end the list unless `hasMore` is given. */
  endSuccess: (received: number, hasMore?: boolean) => void
  /** Failed; the list offers to try again. */
  endErr: () => void
  /** Starts the list again from its first page. */
  resetUpScroll: () => void
}
