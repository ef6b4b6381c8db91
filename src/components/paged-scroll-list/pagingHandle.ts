/** With this a paged list asks its screen for one page, and the screen answers. */
export interface PagingHandle {
  /** The page to load, from 1. */
  num: number
  size: number
  /** The page has come with so many rows. Fewer than `size` end the list, unless told otherwise. */
  endSuccess: (received: number, hasMore?: boolean) => void
  /** The page is lost; the user can ask for it again. */
  endErr: () => void
  /** Starts the list again from its first page. */
  resetUpScroll: () => void
}
