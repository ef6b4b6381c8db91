import type { Reply } from './endpoint'

const page_size = 10

/**
 * All rows of a list, for what may stand on any of its pages; without data when the shop doesn't tell. It is asked for like the
 * lists on screens, and ends with a page that isn't full, or that is the same again, as from a shop that sends all at once.
 */
export async function everyRow<Row extends object>(
  ask: (page: { page: number; page_size: number }) => Promise<Reply<{ list: Row[] }>>,
): Promise<Reply<Row[] | undefined>> {
  const rows: Row[] = []
  let before = ''

  /**
   * A shop that refuses a later page is busy, or has none behind the last one. Asked for one row more, it tells, unless it never
   * sends so many at once: then nothing speaks for more.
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
    // In any order. Single rows can be alike, such as payouts of the same minute.
    const content = JSON.stringify(list.map((row) => JSON.stringify(row)).sort())
    if (content !== before) rows.push(...list)
    if (content === before || list.length < page_size) return { ...reply, data: rows }
    before = content
  }
}
