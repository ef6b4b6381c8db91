import type { Reply } from './endpoint'

const page_size = 10

/**
 * Loads all rows of a list, to find something that may be on any of its pages. Resolves without data if a page can't be loaded.
 * The pages are as long as on screens. The list ends with a page that isn't full, or that repeats the one before: some lists
 * arrive whole, whatever page is asked for.
 */
export async function everyRow<Row extends object>(
  ask: (page: { page: number; page_size: number }) => Promise<Reply<{ list: Row[] }>>,
): Promise<Reply<Row[] | undefined>> {
  const rows: Row[] = []
  let before = ''

  /**
   * If the shop refuses a later page, it may be busy, or the list may have ended. To find out, this asks for all rows so far and
   * one more. If the shop never sends so many at once, nothing suggests that there are more, so the list counts as ended.
   */
  async function isLast() {
    const { code, data } = await ask({ page: 1, page_size: rows.length + 1 })
    return code >= 0 && data.list.length <= rows.length
  }

  for (let page = 1; ; page++) {
    const { data, ...reply } = await ask({ page, page_size })
    if (reply.code < 0) {
      const isEnd = page > 1 && reply.answered && (await isLast())
      return isEnd ? { ...reply, code: 0, data: rows } : { ...reply, data: undefined }
    }
    const { list } = data
    // Compares whole pages, in any order. Single rows can be alike, such as payouts of the same minute.
    const content = JSON.stringify(list.map((row) => JSON.stringify(row)).sort())
    if (content !== before) rows.push(...list)
    if (content === before || list.length < page_size) return { ...reply, data: rows }
    before = content
  }
}
